import type { Node } from './node';

type TouchEvent =
  'touchstart' | 'touchmove' | 'touchend' | 'touchcancel' | 'wheel' | 'mouseenter' | 'mouseleave';

/** One finger or mouse button from down to up, or a mouse that hovers. Places are in the scene's space. */
export class Touch {
  readonly startX: number;
  readonly startY: number;
  /** The way since the last notice. */
  dx = 0;
  dy = 0;
  isStopped = false;
  /** The system has taken the finger away, as for a phone call: it was not let go. */
  isLost = false;
  /** Hears all that follows, wherever the finger goes. */
  target: Node | null = null;
  /** A node above the touched one has taken it, and keeps it. */
  isTaken = false;

  constructor(
    public x: number,
    public y: number,
  ) {
    this.startX = x;
    this.startY = y;
  }

  moveTo(x: number, y: number) {
    this.dx = x - this.x;
    this.dy = y - this.y;
    this.x = x;
    this.y = y;
  }

  /** Where it is in the space of `node`. */
  in(node: Node) {
    return node.fromScene(this.x, this.y);
  }

  /** Keeps the nodes above the listening one from hearing this notice. */
  stop() {
    this.isStopped = true;
  }

  /** Gives the touch to another node, as when a list begins to scroll under a pressed button. */
  giveTo(node: Node) {
    const before = this.target;
    this.isTaken = true;
    if (before === node) return;
    this.target = node;
    if (before) tell(before, 'touchcancel', this);
  }
}

/** A notice goes to the node and then to those above it, until one stops it. */
export function tell(node: Node, event: TouchEvent, touch: Touch) {
  touch.isStopped = false;
  for (let at: Node | null = node; at && !touch.isStopped; at = at.parent) at.emit(event, touch);
}

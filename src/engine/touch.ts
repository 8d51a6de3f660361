import type { Node } from './node';

type TouchEvent =
  'touchstart' | 'touchmove' | 'touchend' | 'touchcancel' | 'wheel' | 'mouseenter' | 'mouseleave';

/**
 * One finger or mouse button from pressing to release, or a mouse that moves without a button. Points are in the
 * scene's space.
 */
export class Touch {
  readonly startX: number;
  readonly startY: number;
  /** Distance moved since the last event. */
  dx = 0;
  dy = 0;
  isStopped = false;
  /**
   * Whether the system has cancelled the touch, for example because of a phone call. The player did not lift the finger
   * then.
   */
  isCancelled = false;
  /** The node that receives all further events, wherever the finger moves. */
  target: Node | null = null;
  /** Whether a scrolling list or another ancestor of the touched node has taken over the touch. */
  isTakenOver = false;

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

  /** Returns the position of the touch in the space of `node`. */
  getPositionIn(node: Node) {
    return node.fromScene(this.x, this.y);
  }

  /** Keeps the current event from the ancestors of the node that has received it. */
  stop() {
    this.isStopped = true;
  }

  /** Passes the touch on to another node, for example when a list starts to scroll under a pressed button. */
  giveTo(node: Node) {
    const before = this.target;
    this.isTakenOver = true;
    if (before === node) return;
    this.target = node;
    if (before) dispatchTouch(before, 'touchcancel', this);
  }
}

/** Sends an event to a node and then to its ancestors, until one of them stops it. */
export function dispatchTouch(node: Node, event: TouchEvent, touch: Touch) {
  touch.isStopped = false;
  for (let at: Node | null = node; at && !touch.isStopped; at = at.parent) at.emit(event, touch);
}

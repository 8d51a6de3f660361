import { EventEmitter } from 'pixi.js';
import type { Node, NodeEvents } from './node';
import { root } from './root';
import { scheduleOnce } from './schedule';
import { tell, Touch } from './touch';

const HEARD: (keyof NodeEvents)[] = ['touchstart', 'touchmove', 'touchend', 'touchcancel', 'mouseenter'];

/** Many tap twice. Within so many seconds, and so near, the second tap belongs to the first. */
const TWICE = { seconds: 0.35, reach: 30 };

const listens = (node: Node) => HEARD.some((event) => node.listenerCount(event) > 0);

/**
 * The topmost listening node at a place given in the space of `parent`. A node takes what happens on its whole
 * rectangle, also where it draws nothing: what lies behind hears nothing of it.
 */
function topmost(parent: Node, x: number, y: number): Node | null {
  for (let i = parent.children.length - 1; i >= 0; i--) {
    const node = parent.children[i]!;
    if (!node.isLive) continue;
    const place = node.fromParent(x, y);
    if (node.isClipping && !node.contains(place.x, place.y)) continue;
    const found =
      topmost(node, place.x, place.y) ?? (node.isHit(place.x, place.y) && listens(node) ? node : null);
    if (found) return found;
  }
  return null;
}

/** Lets the nodes above the target take the touch before it hears of it, the outermost first. */
function offer(node: Node | null, touch: Touch) {
  if (!node) return;
  offer(node.parent, touch);
  node.emit('touchpass', touch);
}

/** One press of a key. Who answers it says so, and the others leave it alone. */
export class KeyPress {
  isAnswered = false;
  /** Nothing is lost by leaving the page. */
  mayLeave = false;

  constructor(readonly key: string) {}

  /** The back key of a phone, or escape. */
  get isBack() {
    return this.key === 'Escape' || this.key === 'GoBack' || this.key === 'BrowserBack';
  }
}

/** Pointer and keys. The page feeds it, or a test; places are in the scene's space. One finger at a time. */
class Input extends EventEmitter<{ keydown: [press: KeyPress] }> {
  /** How often the screen was touched. */
  taps = 0;
  /** What opens right now was asked for by a tap. */
  isAnswering = false;
  #touch: Touch | null = null;
  #hovered: Node | null = null;
  #isResting = false;
  /** Where the last tap was, while a second one may follow. */
  #last: { readonly x: number; readonly y: number } | null = null;
  #isReplaced = false;

  /** Takes no new touch for so many seconds of the game: frames that take long do not eat them up. */
  rest(seconds: number) {
    this.#isResting = true;
    scheduleOnce(this, this.#wake, seconds);
  }

  #wake() {
    this.#isResting = false;
  }

  /** A window has come or gone: the second of two taps is not meant for what lies there now. */
  replace() {
    this.#isReplaced = true;
  }

  #forget() {
    this.#last = null;
  }

  #isSecond(x: number, y: number) {
    const last = this.#isReplaced ? this.#last : null;
    return last !== null && Math.hypot(x - last.x, y - last.y) < TWICE.reach;
  }

  press(x: number, y: number) {
    if (this.#touch || this.#isResting || this.#isSecond(x, y)) return;
    this.taps++;
    const touch = new Touch(x, y);
    this.#touch = touch;
    touch.target = topmost(root, x, y);
    offer(touch.target, touch);
    if (touch.target) tell(touch.target, 'touchstart', touch);
  }

  move(x: number, y: number) {
    const touch = this.#touch;
    if (!touch) return;
    touch.moveTo(x, y);
    offer(touch.target, touch);
    if (touch.target) tell(touch.target, 'touchmove', touch);
  }

  /** Ends the touch: as `touchend` over the node that has it, as `touchcancel` anywhere else. */
  release(x: number, y: number) {
    const touch = this.#touch;
    this.#touch = null;
    const node = touch?.target;
    if (!touch || !node) return;
    touch.moveTo(x, y);
    this.#last = { x, y };
    this.#isReplaced = false;
    scheduleOnce(this, this.#forget, TWICE.seconds);
    const place = touch.in(node);
    this.isAnswering = true;
    try {
      tell(node, node.isLive && node.isHit(place.x, place.y) ? 'touchend' : 'touchcancel', touch);
    } finally {
      this.isAnswering = false;
    }
  }

  cancel() {
    const touch = this.#touch;
    this.#touch = null;
    if (!touch?.target) return;
    touch.isLost = true;
    tell(touch.target, 'touchcancel', touch);
  }

  wheel(x: number, y: number, dx: number, dy: number) {
    const touch = new Touch(x, y);
    touch.dx = dx;
    touch.dy = dy;
    const node = topmost(root, x, y);
    if (node) tell(node, 'wheel', touch);
  }

  /** A mouse over the game, its button up. */
  hover(x: number, y: number) {
    const node = topmost(root, x, y);
    if (node === this.#hovered) return;
    this.leave();
    this.#hovered = node;
    if (node) tell(node, 'mouseenter', new Touch(x, y));
  }

  leave() {
    const node = this.#hovered;
    this.#hovered = null;
    if (node) tell(node, 'mouseleave', new Touch(0, 0));
  }

  key(key: string): KeyPress {
    const press = new KeyPress(key);
    this.emit('keydown', press);
    return press;
  }
}

export const input = new Input();

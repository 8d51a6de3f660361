import { moveTo, runAction, stopActions } from './actions';
import { Clip } from './clip';
import { Component } from './component';
import { quadOut } from './easing';
import { Node } from './node';
import type { Touch } from './touch';

/** A finger has to go this far before a list takes the touch from what lies on it. */
const DRAG_START = 10;
/** The share of its speed that a list keeps after a second on its own. */
const GLIDE = 0.05;
const SLOWEST = 10;
/** How much of a drag beyond the end still shows. */
const STRETCH = 0.4;
const RETURN = 0.2;

type Axis = 'vertical' | 'horizontal';

/**
 * A window on a longer `content`, whose size is set by code. Offsets count from the upper left corner, to the right
 * and down.
 */
export class ScrollView extends Component {
  static override readonly className: string = 'ScrollView';

  readonly content = new Node({ anchorX: 0, anchorY: 1 });
  axis: Axis = 'vertical';
  bounces = true;
  /** Told whenever the content has moved. */
  onScroll: ((view: ScrollView) => void) | null = null;

  #isDragging = false;
  /** Units dragged since the last frame, and the speed that comes of it. */
  #dragged = 0;
  #speed = 0;
  #shown = 0;

  override onAttach() {
    const { node } = this;
    node.addComponent(Clip);
    node.addChild(this.content);
    // Empty places of the list can be dragged as well.
    node
      .on('touchstart', (touch) => touch.stop())
      .on('touchpass', this.#take, this)
      .on('touchmove', this.#drag, this)
      .on('touchend', this.#drop, this)
      .on('touchcancel', this.#drop, this)
      .on('resized', () => this.#place(this.offset));
    this.#place(0);
  }

  /** How far the content is scrolled. */
  get offset() {
    const { node, content } = this;
    return this.axis === 'vertical' ? content.y - (node.bottom + node.height) : node.left - content.x;
  }

  get maxOffset() {
    const { node, content } = this;
    return Math.max(0, this.axis === 'vertical' ? content.height - node.height : content.width - node.width);
  }

  scrollTo(offset: number, seconds = 0) {
    const to = this.#target(this.#inside(offset));
    this.#speed = 0;
    stopActions(this.content);
    if (seconds > 0) runAction(this.content, moveTo(seconds, to.x, to.y, quadOut));
    else this.content.setPosition(to.x, to.y);
  }

  scrollToTop(seconds = 0) {
    this.scrollTo(0, seconds);
  }

  scrollToBottom(seconds = 0) {
    this.scrollTo(this.maxOffset, seconds);
  }

  #target(offset: number) {
    const { node } = this;
    const top = node.bottom + node.height;
    return this.axis === 'vertical' ? { x: node.left, y: top + offset } : { x: node.left - offset, y: top };
  }

  #place(offset: number) {
    const { x, y } = this.#target(offset);
    this.content.setPosition(x, y);
  }

  #take(touch: Touch) {
    const way = this.axis === 'vertical' ? touch.y - touch.startY : touch.x - touch.startX;
    if (!this.#isDragging && Math.abs(way) > DRAG_START && this.maxOffset > 0) touch.giveTo(this.node);
  }

  #drag(touch: Touch) {
    touch.stop();
    this.#isDragging = true;
    stopActions(this.content);
    const way = this.axis === 'vertical' ? touch.dy : -touch.dx;
    const to = this.offset + way;
    const isBeyond = to < 0 || to > this.maxOffset;
    this.#place(this.bounces ? this.offset + way * (isBeyond ? STRETCH : 1) : this.#inside(to));
    this.#dragged += way;
  }

  #drop(touch: Touch) {
    touch.stop();
    this.#isDragging = false;
    const end = this.#inside(this.offset);
    if (end !== this.offset) this.scrollTo(end, RETURN);
  }

  #inside(offset: number) {
    return Math.min(Math.max(offset, 0), this.maxOffset);
  }

  override update(dt: number) {
    if (this.#isDragging) {
      if (dt > 0) this.#speed = this.#dragged / dt;
      this.#dragged = 0;
    } else if (Math.abs(this.#speed) > SLOWEST) {
      const to = this.offset + this.#speed * dt;
      this.#speed *= GLIDE ** dt;
      this.#place(this.#inside(to));
      if (to !== this.#inside(to)) this.#speed = 0;
    }
    if (this.offset !== this.#shown) {
      this.#shown = this.offset;
      this.onScroll?.(this);
    }
  }
}

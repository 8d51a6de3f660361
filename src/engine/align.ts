import { Component } from './component';
import type { Node } from './node';

/**
 * Places its node at the given distances from the edges of its parent or of `target`. The node is placed when it loads,
 * unless `apply` has already been called, and again whenever the window is resized.
 */
export class Align extends Component {
  static override readonly className: string = 'Align';

  left: number | null = null;
  right: number | null = null;
  top: number | null = null;
  bottom: number | null = null;
  target: Node | null = null;
  #isApplied = false;

  /** Places the node, unless `apply` has already done so: an animation may be moving the node by now. */
  override onLoad() {
    if (!this.#isApplied) this.apply();
  }

  apply() {
    const { node, left, right, top, bottom } = this;
    const { parent } = node;
    const frame = this.target ?? parent;
    if (!parent || !frame) return;
    this.#isApplied = true;
    const bottomLeft = frame.convertTo(parent, frame.left, frame.bottom);
    const topRight = frame.convertTo(parent, frame.left + frame.width, frame.bottom + frame.height);
    if (left !== null && right !== null) node.width = topRight.x - bottomLeft.x - left - right;
    if (top !== null && bottom !== null) node.height = topRight.y - bottomLeft.y - top - bottom;
    const { scaleX, scaleY } = node;
    if (left !== null) node.x = bottomLeft.x + left - node.left * scaleX;
    else if (right !== null) node.x = topRight.x - right - (node.left + node.width) * scaleX;
    if (bottom !== null) node.y = bottomLeft.y + bottom - node.bottom * scaleY;
    else if (top !== null) node.y = topRight.y - top - (node.bottom + node.height) * scaleY;
  }
}

import { Component } from './component';
import type { Node } from './node';

/**
 * Places its node at the given distances from the edges of its parent or of `target`. The node is placed when it loads,
 * unless `alignNode` has already been called, and again whenever the window is resized.
 */
export class Align extends Component {
  static override readonly className: string = 'Align';

  left: number | null = null;
  right: number | null = null;
  top: number | null = null;
  bottom: number | null = null;
  target: Node | null = null;
  #isApplied = false;

  /** Places the node, unless `alignNode` has already done so: an animation may be moving the node by now. */
  override onLoad() {
    if (!this.#isApplied) this.alignNode();
  }

  alignNode() {
    const { node, left, right, top, bottom } = this;
    const { parent } = node;
    const container = this.target ?? parent;
    if (!parent || !container) return;
    this.#isApplied = true;
    const bottomLeft = container.convertTo(parent, container.left, container.bottom);
    const topRight = container.convertTo(
      parent,
      container.left + container.width,
      container.bottom + container.height,
    );
    if (left !== null && right !== null) node.width = topRight.x - bottomLeft.x - left - right;
    if (top !== null && bottom !== null) node.height = topRight.y - bottomLeft.y - top - bottom;
    const { scaleX, scaleY } = node;
    if (left !== null) node.x = bottomLeft.x + left - node.left * scaleX;
    else if (right !== null) node.x = topRight.x - right - (node.left + node.width) * scaleX;
    if (bottom !== null) node.y = bottomLeft.y + bottom - node.bottom * scaleY;
    else if (top !== null) node.y = topRight.y - top - (node.bottom + node.height) * scaleY;
  }
}

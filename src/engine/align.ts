import { Component } from './component';
import type { Node } from './node';

/** Keeps its node at margins from the edges of its parent, or of `target`, when it loads; then lets it move. */
export class Align extends Component {
  static override readonly className: string = 'Align';

  left: number | null = null;
  right: number | null = null;
  top: number | null = null;
  bottom: number | null = null;
  target: Node | null = null;

  override onLoad() {
    this.apply();
  }

  apply() {
    const { node, left, right, top, bottom } = this;
    const { parent } = node;
    const frame = this.target ?? parent;
    if (!parent || !frame) return;
    const low = frame.convertTo(parent, frame.left, frame.bottom);
    const high = frame.convertTo(parent, frame.left + frame.width, frame.bottom + frame.height);
    if (left !== null && right !== null) node.width = high.x - low.x - left - right;
    if (top !== null && bottom !== null) node.height = high.y - low.y - top - bottom;
    if (left !== null) node.x = low.x + left - node.left;
    else if (right !== null) node.x = high.x - right - node.left - node.width;
    if (bottom !== null) node.y = low.y + bottom - node.bottom;
    else if (top !== null) node.y = high.y - top - node.bottom - node.height;
  }
}

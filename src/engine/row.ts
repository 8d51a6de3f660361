import { Component } from './component';

/** Puts the shown children of its node side by side from its left edge; those without width take no room. */
export class Row extends Component {
  static override readonly className: string = 'Row';

  gap = 0;

  override onLoad() {
    this.apply();
  }

  apply() {
    let x = this.node.left;
    for (const child of this.node.children.filter((child) => child.active && child.width > 0)) {
      child.x = x - child.left;
      x += child.width + this.gap;
    }
  }
}

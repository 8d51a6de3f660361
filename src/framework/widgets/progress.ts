import { Component } from '#engine/component';
import type { Node } from '#engine/node';

/** A bar that shows its progress by the width of `barMask`. */
export class ProgressBar extends Component {
  static override readonly className: string = 'ProgressBar';

  bar!: Node;
  barMask!: Node;
  /** A light effect at the end of the filled part. */
  light: Node | null = null;
  #progress = 0;

  get progress() {
    return this.#progress;
  }
  set progress(progress) {
    this.#progress = progress;
    this.barMask.width = progress * this.bar.width;
    if (this.light) this.light.x = this.barMask.width;
  }
}

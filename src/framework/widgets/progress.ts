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

  /** Shows the same progress again after the window has been resized, which can change the width of both nodes. */
  override onLoad() {
    for (const node of [this.bar, this.barMask]) node.on('resized', this.#showProgress, this);
  }

  get progress() {
    return this.#progress;
  }
  set progress(progress) {
    this.#progress = progress;
    this.#showProgress();
  }

  #showProgress() {
    this.barMask.width = this.#progress * this.bar.width;
    if (this.light) this.light.x = this.barMask.width;
  }
}

import { Component } from '#engine/component';
import type { Node } from '#engine/node';

/** A bar of which a mask shows as much as there is. */
export class ProgressBar extends Component {
  static override readonly className: string = 'ProgressBar';

  bar!: Node;
  barMask!: Node;
  /** Rides at the end of what is shown. */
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

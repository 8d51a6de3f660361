import { Component } from '#engine/component';

/** Says or shows something that differs by language. */
export abstract class Localized extends Component {
  static override readonly className: string = 'Localized';

  abstract refresh(): void;

  override onLoad() {
    this.refresh();
  }
}

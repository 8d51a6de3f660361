import { Component } from '#engine/component';

/** Base class of components whose text or picture depends on the language. */
export abstract class Localized extends Component {
  static override readonly className: string = 'Localized';

  abstract refresh(): void;

  override onLoad() {
    this.refresh();
  }
}

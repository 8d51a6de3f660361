import { Component } from '#engine/component';

/** Does something once its node is shown. */
export class Begin extends Component {
  act!: () => void;
  override start() {
    this.act();
  }
}

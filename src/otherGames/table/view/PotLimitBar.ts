import { call, delay, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import { Component } from '#engine/component';

/** Announces that the pot has reached its limit, so all players have to show their cards. */
export class PotLimitBar extends Component {
  static override readonly className: string = 'PotLimitBar';

  onUserShow(_command: string) {
    this.node.active = true;
    this.node.scale = 0.01;
    runAction(
      this.node,
      scaleTo(0.2, 1, 1, backOut),
      delay(0.7),
      scaleTo(0.1, 0.01),
      call((node) => (node.active = false)),
    );
  }
}

import { BaseUI } from '#framework/ui/BaseUI';
import { quickStart } from './quickStart';

/** Nobody plays for the stake that the player has chosen. */
export class RezUrideMatchTimeoutTip extends BaseUI {
  static override readonly className: string = 'RezUrideMatchTimeoutTip';

  onBtnQuickClicked() {
    if (!this.isClosed && quickStart(this.gameCore)) this.closeUI();
  }

  onBtnCancelClicked() {
    this.closeUI();
  }
}

import { BaseUI } from '#framework/ui/BaseUI';
import { quickStart } from './quickStart';

/** Shown if no opponent was found in time. Offers a quick game instead. */
export class RezUrideMatchTimeoutTip extends BaseUI {
  static override readonly className: string = 'RezUrideMatchTimeoutTip';

  onBtnQuickClicked() {
    if (!this.isClosed && quickStart(this.gameCore)) this.closeUI();
  }

  onBtnCancelClicked() {
    this.closeUI();
  }
}

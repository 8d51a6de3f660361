import { BaseUI } from '#framework/ui/BaseUI';
import { startQuickSearch } from './startQuickSearch';

/** Shown if no opponent was found in time. Offers a quick game instead. */
export class RezUrideMatchTimeoutTip extends BaseUI {
  static override readonly className: string = 'RezUrideMatchTimeoutTip';

  onBtnQuickClicked() {
    if (!this.isClosed && startQuickSearch(this.gameCore)) this.closeUI();
  }

  onBtnCancelClicked() {
    this.closeUI();
  }
}

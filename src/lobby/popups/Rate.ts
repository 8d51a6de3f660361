import { BaseUI } from '#framework/ui/BaseUI';
import { LocalStorage } from '#framework/util/LocalStorage';

/**
 * Storage key that is set once the player has opened the app's store page. This device then stops asking for a rating.
 */
export const HAS_RATED = 'enter_game_rate_us';

/** Asks the player to rate the app in its store. */
export class Rate extends BaseUI {
  static override readonly className: string = 'Rate';

  onRateBtnClk() {
    const { gameMng } = this.gameCore;
    this.closeUI();
    gameMng.openMarket();
    LocalStorage.saveLocalData(HAS_RATED, true);
  }

  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { initPopupMng } = this.gameCore;
    super.closeUI(isSoundOn);
    initPopupMng.rateUsComplete = true;
  }
}

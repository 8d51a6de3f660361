import { BaseUI } from '#framework/ui/BaseUI';
import { LocalStorage } from '#framework/util/LocalStorage';

/** Whoever has been to the store's page is not asked again on this device. */
export const HAS_RATED = 'enter_game_rate_us';

/** Asks for a word in the app's store. */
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

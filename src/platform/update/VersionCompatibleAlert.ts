import { BaseUI } from '#framework/ui/BaseUI';

/** Tells the player that this version of the game is no longer supported, and offers to open the app store. */
export class VersionCompatibleAlert extends BaseUI {
  static override readonly className: string = 'VersionCompatibleAlert';

  onConfirmBtnClk() {
    const { gameMng } = this.gameCore;
    this.closeUI();
    gameMng.openMarket();
  }

  onCancelBtnClk() {
    this.closeUI();
  }
}

import { BaseUI } from '#framework/ui/BaseUI';

/** Tells that this version no longer plays, and leads to the store. */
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

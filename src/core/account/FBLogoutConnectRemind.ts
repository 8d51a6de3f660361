import { UIInfo } from '#data/UIInfo';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { IFacebook } from '#platform/social/IFacebook';

/** Asks before the player leaves his account at the social network, and with it the game. */
export class FBLogoutConnectRemind extends BaseUI {
  static override readonly className: string = 'FBLogoutConnectRemind';

  confirmBtn!: TextButton;

  /** From here on there is no way back: the window stays until the player is out. */
  onConfirmBtnClk() {
    const { gameMng } = this.gameCore;
    this.canClose = false;
    this.confirmBtn.interactable = false;
    IFacebook.logout(() => gameMng.leaveRoom(() => this.#complete()));
  }

  #complete() {
    const { gameMng, uiMng } = this.gameCore;
    this.closeUI(false);
    uiMng.closeUI(UIInfo.SETTING);
    gameMng.backToLogin();
  }
}

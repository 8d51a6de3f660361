import { UIInfo } from '#data/UIInfo';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { IFacebook } from '#platform/social/IFacebook';

/** Asks for confirmation before the player logs out of the social network, which also logs them out of the game. */
export class FBLogoutConnectRemind extends BaseUI {
  static override readonly className: string = 'FBLogoutConnectRemind';

  confirmBtn!: TextButton;

  /** Logs out. The window cannot be closed until the logout is complete. */
  onConfirmBtnClk() {
    const { gameMng } = this.gameCore;
    this.canClose = false;
    this.confirmBtn.interactable = false;
    IFacebook.logout(() => gameMng.leaveRoom(() => this.#closePopupsAndReturn()));
  }

  #closePopupsAndReturn() {
    const { gameMng, uiMng } = this.gameCore;
    this.closeUI(false);
    uiMng.closeUI(UIInfo.SETTING);
    gameMng.logOutAndOpenStartScene();
  }
}

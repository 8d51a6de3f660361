import { scenes } from '#engine/scenes';
import { BaseUI } from '#framework/ui/BaseUI';
import { BaseScene } from '../BaseScene';

/** Suggests a login with the social network to players who have just reached a certain level. */
export class RezUrideFBLoginTip extends BaseUI {
  static override readonly className: string = 'RezUrideFBLoginTip';

  /** The tip stays open, because the lobby opens again after the login. */
  onLoginBtnClk() {
    if (this.gameCore.uiMng.isInLobby) scenes.current?.getComponent(BaseScene)?.onBtnFBLoginClicked();
  }
}

import { scenes } from '#engine/scenes';
import { BaseUI } from '#framework/ui/BaseUI';
import { BaseScene } from '../BaseScene';

/** Offers the social login to a player who has begun to like the game. */
export class RezUrideFBLoginTip extends BaseUI {
  static override readonly className: string = 'RezUrideFBLoginTip';

  /** The tip stays: after the login the lobby opens anew. */
  onLoginBtnClk() {
    if (this.gameCore.uiMng.isInLobby) scenes.current?.getComponent(BaseScene)?.onBtnFBLoginClicked();
  }
}

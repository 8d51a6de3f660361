import { scenes } from '#engine/scenes';
import { BaseUI } from '#framework/ui/BaseUI';
import { BaseScene } from '../BaseScene';

/** Suggests a social network login to players who have just reached a certain level. */
export class RezUrideFBLoginTip extends BaseUI {
  static override readonly className: string = 'RezUrideFBLoginTip';

  /** Starts the login but leaves the tip open. The tip disappears when the lobby reopens after the login. */
  onLoginTap() {
    if (this.gameCore.uiMng.isInLobby) scenes.current?.getComponent(BaseScene)?.onBtnFBLoginClicked();
  }
}

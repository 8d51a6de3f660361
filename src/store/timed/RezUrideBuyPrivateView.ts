import { now } from '#model/now';
import { TimedOfferView } from './TimedOfferView';

export class RezUrideBuyPrivateView extends TimedOfferView {
  static override readonly className: string = 'RezUrideBuyPrivateView';
  override readonly type = 1;

  /** Without private time there is nothing to wait for at a private table. */
  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng, userMng, gameMng } = this.gameCore;
    super.closeUI(isSoundOn);
    if (uiMng.isInGame && (userMng?.privateRoomCloseTime ?? 0) <= now()) gameMng.leaveRoom();
  }
}

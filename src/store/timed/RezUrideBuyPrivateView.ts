import { hasPrivateTime } from '#core/rooms/play';
import { TimedOfferView } from './TimedOfferView';

export class RezUrideBuyPrivateView extends TimedOfferView {
  static override readonly className: string = 'RezUrideBuyPrivateView';
  override readonly type = 1;

  /** Without private time there is nothing to wait for at a private table. */
  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng, gameMng } = this.gameCore;
    super.closeUI(isSoundOn);
    if (uiMng.isInGame && !hasPrivateTime(this.gameCore)) gameMng.leaveRoom();
  }
}

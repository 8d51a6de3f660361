import { hasPrivateTime } from '#core/rooms/findGame';
import { TimedOfferView } from './TimedOfferView';

export class RezUrideBuyPrivateView extends TimedOfferView {
  static override readonly className: string = 'RezUrideBuyPrivateView';
  override readonly type = 1;

  /** A player who has no time left for private tables has to leave the table. */
  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng, gameMng } = this.gameCore;
    super.closeUI(isSoundOn);
    if (uiMng.isInGame && !hasPrivateTime(this.gameCore)) gameMng.leaveRoom();
  }
}

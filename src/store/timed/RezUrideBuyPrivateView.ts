import { canOpenPrivateTables } from '#core/rooms/findGame';
import { TimedOfferView } from './TimedOfferView';

export class RezUrideBuyPrivateView extends TimedOfferView {
  static override readonly className: string = 'RezUrideBuyPrivateView';
  override readonly type = 1;

  /** Also makes the player leave the table if they have no time left for private tables. */
  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng, gameMng } = this.gameCore;
    super.closeUI(isSoundOn);
    if (uiMng.isInGame && !canOpenPrivateTables(this.gameCore)) gameMng.leaveRoom();
  }
}

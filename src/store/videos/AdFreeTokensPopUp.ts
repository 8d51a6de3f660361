import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { loop } from '#engine/loop';
import { LocalStorage } from '#framework/util/LocalStorage';
import { giveTokens } from '#game/offline/giveTokens';
import { VideoPopUp } from './VideoPopUp';

/** Offers tokens for watching a video. Used where tokens cannot be bought. */
export class AdFreeTokensPopUp extends VideoPopUp {
  static override readonly className: string = 'AdFreeTokensPopUp';

  override onBtnFreeClicked() {
    LocalStorage.saveLocalData(LocalStorage.keys.LAST_OFFLINE_VIDEO_BONUS_TIME, loop.now());
    super.onBtnFreeClicked();
  }

  override onVideoSeen() {
    giveTokens(GIN_RUMMY_OFFLINE_CONFIG.VIDEO_BONUS, this.flightStart);
    if (!this.isDestroyed) this.closeUI();
  }
}

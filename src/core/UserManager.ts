import { BaseManager } from '#framework/BaseManager';
import { ITarvel } from '#network/ITarvel';
import { IAds } from '#platform/ads/IAds';

/** What belongs to the player beyond his records. The hub makes a new one for each login. */
export class UserManager extends BaseManager {
  isJoining = false;
  // Items that run out, in seconds since the epoch; -1 is never
  privateRoomCloseTime = 0;
  autoSortCloseTime = 0;
  showCardsCloseTime = 0;

  showRewardedVideo(onClose: (isEarned: boolean) => void) {
    const host = this.gameCore.instantGameANMMng;
    if (host) void host.showRewardedVideo(onClose);
    else IAds.showVideoAd((isEarned) => onClose(isEarned === true));
  }

  get myself() {
    return ITarvel.getCurPlayer();
  }
}

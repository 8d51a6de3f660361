import { Command } from '#data/Command';
import { ITarvel } from '#network/ITarvel';
import type { VideoOffer } from '../VideoOffer';
import { extendAndShowUnlock } from './trackUnlocks';
import type { TimedItem } from './timedItems';

/** Unlocks a feature for a day after the player has watched a video for it. */
export function unlockByVideo(video: VideoOffer, item: TimedItem) {
  video.claimReward(item.video, () => {
    const { uiMng, userMng } = ITarvel.gameCore!;
    if (!userMng?.myself) return;
    // The answer does not say when the feature ends, so request the player's data.
    const listenerOwner = {};
    uiMng.addListener(Command.UI_CMD_USER_INFO_GOTTEN, listenerOwner, () => {
      uiMng.removeListenerWithTarget(listenerOwner);
      const endTime = userMng[item.end];
      if (endTime > 0) extendAndShowUnlock(userMng, item, endTime);
    });
    userMng.getUserInfo(userMng.myself.userId);
  });
}

import { Command } from '#data/Command';
import { AD_REWARD_TYPE } from '#data/VornixConfig';
import { ITarvel } from '#network/ITarvel';
import type { VideoOffer } from '../VideoOffer';
import { takeUnlock } from './followUnlocks';

/** By the request that unlocks the same for diamonds. */
const VIDEOS = {
  privateexhange: { advId: AD_REWARD_TYPE.PRIVATE, end: 'privateRoomCloseTime' },
  autosortexhange: { advId: AD_REWARD_TYPE.AUTO_SORT, end: 'autoSortCloseTime' },
  showcardsexhange: { advId: AD_REWARD_TYPE.SHOW_CARD, end: 'showCardsCloseTime' },
} as const;

/** The player has seen a video for a day of something. */
export function unlockByVideo(video: VideoOffer, command: keyof typeof VIDEOS) {
  const { advId, end } = VIDEOS[command];
  video.claim(advId, () => {
    const { uiMng, userMng } = ITarvel.gameCore!;
    if (!userMng?.myself) return;
    // The answer does not say until when it is unlocked now.
    const asked = {};
    uiMng.addListener(Command.UI_CMD_USER_INFO_GOTTEN, asked, () => {
      uiMng.removeListenerWithTarget(asked);
      if (userMng[end] > 0) takeUnlock(userMng, command, userMng[end]);
    });
    userMng.getUserInfo(userMng.myself.userId);
  });
}

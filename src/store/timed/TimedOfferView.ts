import { takeUnlock } from '#core/rewards/followUnlocks';
import type { VideoOffer } from '#core/VideoOffer';
import { Command } from '#data/Command';
import { AD_REWARD_TYPE } from '#data/VornixConfig';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** By the kind of item: when it is unlocked, and what its video is called. */
const KINDS = {
  1: {
    unlocked: Command.UI_CMD_PRIVATE_UNLOCK,
    video: AD_REWARD_TYPE.PRIVATE,
    command: 'privateexhange',
    end: 'privateRoomCloseTime',
  },
  2: {
    unlocked: Command.UI_CMD_AUTOSORT_UNLOCK,
    video: AD_REWARD_TYPE.AUTO_SORT,
    command: 'autosortexhange',
    end: 'autoSortCloseTime',
  },
  5: {
    unlocked: Command.UI_CMD_DISCARDREADER_UNLOCK,
    video: AD_REWARD_TYPE.SHOW_CARD,
    command: 'showcardsexhange',
    end: 'showCardsCloseTime',
  },
} as const;

/** Sells days of something where the player meets its lock, for diamonds or for a video. */
export abstract class TimedOfferView extends BaseUI {
  static override readonly className: string = 'TimedOfferView';

  abstract readonly type: keyof typeof KINDS;
  video!: VideoOffer;

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener(KINDS[this.type].unlocked, this, () => this.closeUI());
  }

  onVideoSeen() {
    const { command, end, video } = KINDS[this.type];
    const { uiMng, userMng } = ITarvel.gameCore!;
    this.video.claim(video, () => {
      // The answer does not say until when it is unlocked now.
      uiMng.addListener(Command.UI_CMD_USER_INFO_GOTTEN, this, () => {
        uiMng.removeListener(Command.UI_CMD_USER_INFO_GOTTEN, this);
        if (userMng && userMng[end] > 0) takeUnlock(userMng, command, userMng[end]);
        this.closeUI();
      });
      if (userMng?.myself) userMng.getUserInfo(userMng.myself.userId);
    });
  }
}

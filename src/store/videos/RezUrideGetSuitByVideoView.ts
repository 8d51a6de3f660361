import { getSuitItemIds } from '#rules/features/suits';
import { AD_REWARD_TYPE } from '#data/VornixConfig';
import { UIInfo } from '#data/UIInfo';
import type { Picture } from '#engine/picture';
import { GameUtils } from '#framework/util/GameUtils';
import { LocalStorage } from '#framework/util/LocalStorage';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';
import { chooseSuits } from './chooseSuits';
import { VideoPopUp } from './VideoPopUp';

/** Offers one of three table designs for watching a video, at most once a day. */
export class RezUrideGetSuitByVideoView extends VideoPopUp {
  static override readonly className: string = 'RezUrideGetSuitByVideoView';

  pictures!: readonly Picture[];
  #suitId = 0;

  override initComplete() {
    super.initComplete();
    LocalStorage.saveLocalData(LocalStorage.keys.GET_SUIT_BY_VIDEO_SHOW_DATE, GameUtils.getDateString(now()));
    const suits = chooseSuits(this.gameCore);
    suits.forEach((suit, index) => (this.pictures[index]!.frame = `outfit/scene-${getSuitItemIds(suit)[0]}`));
    this.#suitId = suits[Math.floor(Math.random() * suits.length)]!;
  }

  override onVideoSeen() {
    const { uiMng } = ITarvel.gameCore!;
    const suitId = this.#suitId;
    const showReward = () => {
      const popup = uiMng.openUI(UIInfo.GIN_RUMMY_GET_SUIT_BY_VIDEO_REWARD);
      popup?.then((view) => view.setRewardIndex(suitId - 1, getSuitItemIds(suitId)[2]!));
      this.closeUI();
    };
    this.video.claimReward(AD_REWARD_TYPE.SUIT, showReward, suitId);
  }
}

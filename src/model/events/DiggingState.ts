import { UIInfo } from '#data/UIInfo';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { Handlers } from '#framework/VXObject';
import type { DiggingInfoMessage } from '#network/protocol/generated/messages';
import { EventRecord } from './EventRecord';

const { keys } = LocalStorage;

/** Games win spades, and each digs one spot of a treasure map. */
export class DiggingState extends EventRecord {
  protected override readonly aftermath = 10;
  spadeCount = 0;
  curSceneId = 0;
  claimBoxGift = true;
  claimInitReward = true;
  mapState: DiggingInfoMessage[] = [];

  override readonly arrCmdHandler: Handlers = {
    getDiggingAct: (event) => {
      this.finish = event.endTime;
      this.spadeCount = event.spadeCount ?? 0;
      this.curSceneId = event.curSceneId ?? 0;
      this.claimBoxGift = event.claimBoxGift ?? false;
      this.claimInitReward = event.claimInitReward ?? false;
      this.mapState = Object.values(event.diggingInfo);
      this.announce(UIInfo.DIGGING_START_VIEW, keys.DIGGING_2023_FIRST_OPENED_TIME);
    },
    claimDiggingActBoxGift: ({ claimBoxGift }) => {
      this.claimBoxGift ||= claimBoxGift;
    },
    claimInitDiggingReward: ({ diggingCount }) => {
      this.claimInitReward = true;
      this.spadeCount += diggingCount;
    },
  };
}

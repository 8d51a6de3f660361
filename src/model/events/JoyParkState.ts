import { UIInfo } from '#data/UIInfo';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { Handlers } from '#framework/VXObject';
import { EventRecord } from './EventRecord';

const { keys } = LocalStorage;

/** Games win coins of the park, and each opens a box in its tents. */
export class JoyParkState extends EventRecord {
  joyCoinCount = 0;
  /** The tent. */
  curSceneId = 0;
  claimBoxGift = true;
  claimInitReward = true;
  /** In the current tent. */
  boxCount = 10;
  /** The opened ones, by their places from 1. */
  claimedPosList = new Set<number>();

  override readonly arrCmdHandler: Handlers = {
    getJoyParkAct: (event) => {
      this.finish = event.endTime ?? 0;
      this.joyCoinCount = event.joyCoinCount ?? 0;
      this.curSceneId = event.curSceneId ?? 0;
      this.claimBoxGift = event.claimBoxGift ?? false;
      this.claimInitReward = event.claimInitReward ?? false;
      this.boxCount = event.boxCount ?? 0;
      this.claimedPosList = new Set(Object.values(event.claimPosList));
      this.announce(UIInfo.JOYPARK_START_VIEW, keys.JOYPARK_2023_FIRST_OPENED_TIME);
    },
    unlockJoyParkActPos: ({ pos, claim }) => {
      if (claim && pos !== null) this.claimedPosList.add(pos);
    },
    claimJoyParkActActBoxGift: ({ claimBoxGift }) => {
      this.claimBoxGift = claimBoxGift;
    },
    claimInitJoyParkActReward: ({ joyCoinCount }) => {
      this.claimInitReward = true;
      this.joyCoinCount += joyCoinCount;
    },
  };
}

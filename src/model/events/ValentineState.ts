import { UIInfo } from '#data/UIInfo';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { KeyedList } from '#framework/util/TableUtil';
import type { Handlers } from '#framework/VXObject';
import { EventRecord } from './EventRecord';

const { keys } = LocalStorage;

/** Games win flowers, bouquets of them win letters, and the whole word opens a box. */
export class ValentineState extends EventRecord {
  curFlowers = 0;
  curSceneId = 0;
  claimBoxGift = true;
  /** The letters won, by their places in the word. */
  passKeyList = [false, false, false, false];
  /** Flowers that each bouquet takes. */
  needCounts: number[] = [];

  override readonly arrCmdHandler: Handlers = {
    getValentineAct: (event) => {
      this.finish = event.endTime ?? 0;
      this.curFlowers = event.curFlowers ?? 0;
      this.curSceneId = event.curSceneId ?? 0;
      this.claimBoxGift = event.claimBoxGift ?? false;
      this.passKeyList.fill(false);
      this.#addLetters(event.passKeyList);
      this.needCounts = Object.values(event.flowersConsumeList);
      this.announce(UIInfo.VALENTINE_2023_START_VIEW, keys.VALENTINE_2023_FIRST_OPENED_TIME);
    },
    claimValentineReward: ({ curFlowers, passKeyList }) => {
      this.curFlowers = curFlowers ?? 0;
      this.#addLetters(passKeyList);
    },
    claimValentineGift: ({ claimBoxGift }) => {
      this.claimBoxGift = claimBoxGift;
    },
  };

  #addLetters(letters: KeyedList<number>) {
    for (const letter of Object.values(letters)) this.passKeyList[letter - 1] = true;
  }
}

import { UIInfo } from '#data/UIInfo';
import type { Place } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { BaseUI } from '#framework/ui/BaseUI';
import type { VXPopUpNode } from '#framework/ui/VXPopUpNode';
import type { GameCore } from '../GameCore';

/** What is unlocked for some time, as the reward view counts it. */
export const TIMED_ITEM = { PRIVATE: 0, AUTO_SORT: 1, DISCARD_READER: 2 } as const;

/** One thing that the player has got. */
export type Reward =
  | { readonly kind: 'coins' | 'diamonds'; readonly text: string }
  | { readonly kind: 'time'; readonly text: string; readonly item: number }
  /** `picture` is the name of one. */
  | { readonly kind: 'suit'; readonly picture: string }
  /** A book of the album that may be opened now. */
  | { readonly kind: 'book'; readonly picture: string };

const CENTRE: Place = { x: 0, y: 0 };
const COIN_FLY = 1;

/** The view as others call it. */
interface RewardView extends BaseUI {
  collectionIcon: Picture;
  setIsCollectionUnlock(): void;
  setReward(icon: string | null, text: string, flyEnd?: Place, flyType?: number): void;
  setIsDiamond(text: string): void;
  setSpecialIcon(item: number): void;
  setLocalResIcon(picture: string): void;
}

/** Null when the player does not see it, as with every popup. */
export function showReward({ uiMng }: GameCore, reward: Reward): VXPopUpNode | null {
  const holder = uiMng.openUI(UIInfo.REWARD_VIEW);
  holder?.then((opened) => {
    const view = opened as RewardView;
    if (reward.kind === 'book') {
      view.setIsCollectionUnlock();
      view.collectionIcon.frame = reward.picture;
    } else if (reward.kind === 'coins') view.setReward(null, reward.text, CENTRE, COIN_FLY);
    else if (reward.kind === 'diamonds') view.setIsDiamond(reward.text);
    else view.setReward(null, reward.kind === 'time' ? reward.text : '');
    if (reward.kind === 'time') view.setSpecialIcon(reward.item);
    if (reward.kind === 'suit') view.setLocalResIcon(reward.picture);
  });
  return holder;
}

import type { ServerTables } from '#core/ServerTables';
import { TIMED_ITEM, type Reward } from '#core/rewards/showReward';
import { GameUtils } from '#framework/util/GameUtils';

type Book = ServerTables['collectionConfig'][number];

/** What a full book pays, as its page shows it and as the player then gets it. */
export interface BookReward {
  readonly picture: string;
  /** Where the picture is, if not with those that are always there. */
  readonly atlas?: string;
  readonly caption: string;
  readonly shown: Reward;
}

function things(path: string, id: number, atlas: string): BookReward[] {
  const picture = `outfit/${path}-${id}`;
  return id ? [{ picture, atlas, caption: 'x1', shown: { kind: 'picture', picture, scale: 1.7 } }] : [];
}

function time(picture: string, days: number, item: number): BookReward[] {
  const caption = `${days}d`;
  return days ? [{ picture, atlas: 'prizes', caption, shown: { kind: 'time', text: caption, item } }] : [];
}

function money(picture: string, amount: number, kind: 'coins' | 'diamonds'): BookReward[] {
  const text = GameUtils.formatNumberWithRules(amount);
  return amount ? [{ picture, caption: `x${text}`, shown: { kind, text } }] : [];
}

export const rewardsOf = (book: Book): BookReward[] => [
  ...money('icon/coin', book.rewardchip, 'coins'),
  ...money('icon/gem-stone', book.rewarddiamond, 'diamonds'),
  ...things('scene', book.rewardscenes, 'outfits'),
  ...things('back', book.rewardcard, 'outfits-more'),
  ...time('prize/auto-sort', book.rewardautosort, TIMED_ITEM.AUTO_SORT),
  ...time('prize/private-table', book.rewardprivate, TIMED_ITEM.PRIVATE),
];

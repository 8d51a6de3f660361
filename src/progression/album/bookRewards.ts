import { toPrize, type Prize } from '#core/rewards/prizes';
import type { ServerTables } from '#core/ServerTables';
import { REWARD } from '#data/rewards';

type Book = ServerTables['collectionConfig'][number];

/** What a full book pays, as its page shows it and as the player then gets it. */
interface BookReward extends Prize {
  /** Where the picture is, if not with those that are always there. */
  readonly atlas?: string;
}

function money(key: number, amount: number, picture: string): BookReward[] {
  const prize = toPrize(key, amount)!;
  return amount ? [{ ...prize, picture, text: `x${prize.text}` }] : [];
}

const thing = (key: number, id: number, atlas: string): BookReward[] =>
  id ? [{ ...toPrize(key, id, 'x1')!, atlas }] : [];

const time = (key: number, days: number): BookReward[] =>
  days ? [{ ...toPrize(key, days, `${days}d`)!, atlas: 'prizes' }] : [];

export const rewardsOf = (book: Book): BookReward[] => [
  ...money(REWARD.COINS, book.rewardchip, 'icon/coin'),
  ...money(REWARD.DIAMONDS, book.rewarddiamond, 'icon/gem-stone'),
  ...thing(REWARD.SCENE, book.rewardscenes, 'outfits'),
  ...thing(REWARD.CARD_BACK, book.rewardcard, 'outfits-more'),
  ...time(REWARD.AUTO_SORT, book.rewardautosort),
  ...time(REWARD.PRIVATE, book.rewardprivate),
];

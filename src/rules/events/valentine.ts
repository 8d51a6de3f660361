import { REWARD } from '#data/rewards';

/** Price of a box at each of the four bouquets, in roses. */
export const rosePrices = [12, 24, 36, 21];

/** Prize id for one letter of the word LOVE, found in a gift box. Other prizes have an id from `REWARD`. */
export const LETTER_PRIZE_ID = 21;

/**
 * Contents of the final gift: coins, diamonds, and 7 days each of private tables, the discard reader and automatic
 * sorting.
 */
export const valentineGift = [
  { key: REWARD.COINS, value: 50_000 },
  { key: REWARD.DIAMONDS, value: 50 },
  { key: REWARD.PRIVATE, value: 7 },
  { key: REWARD.DISCARD_READER, value: 7 },
  { key: REWARD.AUTO_SORT, value: 7 },
];

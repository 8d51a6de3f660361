import { REWARD } from '#data/rewards';

/** Price in roses of a box at each of the four bouquets. */
export const rosePrices = [12, 24, 36, 21];

/** Id of a letter of the word LOVE in a gift box. Other prizes have an id from `REWARD`. */
export const LETTER_PRIZE_ID = 21;

/** Contents of the final gift: coins, diamonds, and days of features that help the player at the table. */
export const valentineGift = [
  { key: REWARD.COINS, value: 50_000 },
  { key: REWARD.DIAMONDS, value: 50 },
  { key: REWARD.PRIVATE, value: 7 },
  { key: REWARD.DISCARD_READER, value: 7 },
  { key: REWARD.AUTO_SORT, value: 7 },
];

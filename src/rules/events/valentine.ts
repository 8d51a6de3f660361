import { REWARD } from '#data/rewards';

/** What a box takes at each bouquet. */
export const rosePrices = [12, 24, 36, 21];

/** Stands in a box for a letter of LOVE, where others have a number of `REWARD`. */
export const LETTER = 21;

/** What the last gift holds: coins, diamonds, and days of what helps at the table. */
export const valentineGift = [
  { key: REWARD.COINS, value: 50_000 },
  { key: REWARD.DIAMONDS, value: 50 },
  { key: REWARD.PRIVATE, value: 7 },
  { key: REWARD.DISCARD_READER, value: 7 },
  { key: REWARD.AUTO_SORT, value: 7 },
];

import { REWARD } from '#data/rewards';

/** What the last gift holds: coins, diamonds, and days of what helps at the table. */
export const valentineGift = [
  { key: REWARD.COINS, value: 50_000 },
  { key: REWARD.DIAMONDS, value: 50 },
  { key: REWARD.PRIVATE, value: 7 },
  { key: REWARD.DISCARD_READER, value: 7 },
  { key: REWARD.AUTO_SORT, value: 7 },
];

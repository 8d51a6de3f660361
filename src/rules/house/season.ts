import { REWARD } from '#data/rewards';

/** A reward as its views show it: the number of its picture, from 1, and the text below. */
export interface Reward {
  readonly t: number;
  readonly txt: string;
}

/** What the pictures stand for, by their numbers. */
const CONTENTS = [
  REWARD.COINS,
  REWARD.PRIVATE,
  REWARD.AUTO_SORT,
  REWARD.DIAMONDS,
  REWARD.SUIT,
  REWARD.ICON,
  REWARD.RARE_CARDS,
  REWARD.CARDS,
  REWARD.DISCARD_READER,
] as const;

export const contentOf = (t: number) => CONTENTS[t - 1] ?? REWARD.COINS;
/** What has no picture here looks like coins. */
export const pictureOf = (content: number) => CONTENTS.findIndex((each) => each === content) + 1 || 1;

/** The suit and the face that only a season brings. */
export const SEASON_ITEMS: Partial<Record<number, number>> = { [REWARD.SUIT]: 15, [REWARD.ICON]: 201 };

/** Each level of a battle pass has a reward for everybody, and one for who has bought the VIP ticket. */
export const FREE = 0;
export const VIP = 1;

/** Points that each level takes. */
export const LEVEL_POINTS = 100;
/** Above it there are only boxes, one for each further hundred points. */
export const LAST_LEVEL = 30;

/** Picture and text of the free reward, then of the paid one, level by level. */
const ROWS: readonly (readonly [number, string, number, string])[] = [
  [1, '5,000', 1, '300,000'],
  [3, '1d', 5, ''],
  [1, '5,000', 1, '200,000'],
  [2, '1d', 9, '7d'],
  [4, '10', 4, '100'],
  [1, '5,000', 1, '300,000'],
  [3, '1d', 6, ''],
  [1, '5,000', 1, '200,000'],
  [2, '1d', 9, '7d'],
  [4, '10', 4, '150'],
  [1, '5,000', 1, '300,000'],
  [3, '1d', 3, '7d'],
  [1, '5,000', 1, '200,000'],
  [2, '1d', 9, '7d'],
  [4, '10', 4, '100'],
  [1, '5,000', 1, '300,000'],
  [3, '1d', 2, '7d'],
  [1, '5,000', 1, '200,000'],
  [2, '1d', 9, '7d'],
  [4, '10', 4, '150'],
  [1, '5,000', 1, '300,000'],
  [3, '1d', 3, '7d'],
  [1, '5,000', 1, '200,000'],
  [2, '1d', 2, '7d'],
  [4, '10', 4, '100'],
  [1, '5,000', 1, '300,000'],
  [3, '1d', 3, '7d'],
  [1, '5,000', 1, '200,000'],
  [2, '1d', 2, '7d'],
  [8, '1', 7, '3'],
];

/** The rewards of a battle pass, until the server has sent those of the season. */
export const usualRewards = ROWS.map(([t, txt, vipT, vipTxt], index) => ({
  level: index + 1,
  free: { t, txt },
  vip: { t: vipT, txt: vipTxt },
}));

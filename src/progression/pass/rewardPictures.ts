import { TIMED_ITEM, type Reward as Shown } from '#core/rewards/showReward';
import type { Reward } from '#model/events/usualRewards';

export const SUIT = 5;
/** The suit of the season goes by the number of its table. */
export const SUIT_SCENE = 15;
export const FACE = 6;

/** What rewards of the season look like, by the numbers of their pictures. */
const PICTURES: Readonly<Record<number, readonly [frame: string, scale: number]>> = {
  1: ['pile/coins-3', 0.62],
  2: ['prize/private-table', 0.72],
  3: ['prize/auto-sort', 0.72],
  4: ['pile/diamonds-2', 0.78],
  5: [`outfit/scene-${SUIT_SCENE}`, 0.9],
  6: ['avatar/201', 1],
  7: ['collection/stars-4', 1.4],
  8: ['collection/stars-3', 1.4],
  9: ['prize/discard-reader', 0.72],
};

const CARDS = [7, 8];

const TIMED: Partial<Record<number, number>> = {
  2: TIMED_ITEM.PRIVATE,
  3: TIMED_ITEM.AUTO_SORT,
  9: TIMED_ITEM.DISCARD_READER,
};

export function pictureOf({ t }: Reward) {
  const [frame, scale] = PICTURES[t] ?? PICTURES[1]!;
  return { frame, scale };
}

/** As the player gets it. Cards of the album show by themselves: only the server knows which. */
export function toShown(reward: Reward): Shown[] {
  const { t, txt: text } = reward;
  const item = TIMED[t];
  if (CARDS.includes(t)) return [];
  if (item !== undefined) return [{ kind: 'time', text, item }];
  if (t === 1) return [{ kind: 'coins', text }];
  if (t === 4) return [{ kind: 'diamonds', text }];
  return [{ kind: 'picture', picture: pictureOf(reward).frame, scale: 1.9 }];
}

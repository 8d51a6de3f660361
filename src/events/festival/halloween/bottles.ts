import type { CollectTask } from '#model/events/CollectState';

const BOTTLE_COUNT = 3;

/** The number of candies in a bottle, and the number that fills it. */
export interface Filling {
  readonly candyCount: number;
  /** 0 once the bottle has been opened. */
  readonly capacity: number;
}

/**
 * Returns how many candies the player has already seen in each bottle, from the text saved on the device. The text
 * starts with the number of bottles.
 */
export function parseSeenCandies(text: string | null): readonly number[] {
  const [count, ...seen] = (text ?? '').split(',');
  return Array.from({ length: BOTTLE_COUNT }, (_, index) => {
    const candies = count === String(BOTTLE_COUNT) ? Math.floor(Number(seen[index])) : 0;
    return candies > 0 ? candies : 0;
  });
}

export const formatSeenCandies = (bottles: readonly Filling[]) =>
  [BOTTLE_COUNT, ...bottles.map(({ candyCount }) => candyCount)].join(',');

/**
 * Puts the player's candies into the bottles where the player saw them last. `left` is the number of candies that still
 * have to be poured.
 */
export function distributeCandies(gifts: readonly CollectTask[], seen: readonly number[], candies: number) {
  let left = candies;
  const bottles = seen.map((before, index): Filling => {
    const gift = gifts[index];
    if (!gift || gift.hasClaimed) return { candyCount: 0, capacity: 0 };
    const candyCount = Math.min(before, left);
    left -= candyCount;
    return { candyCount, capacity: gift.needCounts };
  });
  const last = bottles.at(-1)!;
  return { bottles, left: last.candyCount >= last.capacity ? 0 : left };
}

/** Returns the next bottle to fill and the number of candies for it, or null if there is nothing to pour. */
export function findNextPour(bottles: readonly Filling[], left: number) {
  const index = bottles.findIndex(({ candyCount, capacity }) => candyCount < capacity);
  const { candyCount = 0, capacity = 0 } = bottles[index] ?? {};
  return left > 0 && index >= 0 ? { index, candies: Math.min(left, capacity - candyCount) } : null;
}

/** For each bottle, the shares of its full content at which it looks fuller. */
const LEVEL_SHARES = [[0.5], [0.333, 0.666], [0.25, 0.5, 0.75]];

/** Returns the visible level of a bottle. 0 is an empty bottle, and 1 the lowest level with candies. */
export function getVisibleLevel(index: number, { candyCount, capacity }: Filling) {
  const steps = LEVEL_SHARES[index]!;
  if (candyCount <= 0) return 0;
  return candyCount >= capacity
    ? steps.length + 2
    : 1 + steps.filter((step) => candyCount / capacity >= step).length;
}

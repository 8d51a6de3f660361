import type { CollectTask } from '#model/events/CollectState';

const BOTTLE_COUNT = 3;

/** The number of candies in a bottle, and the number that fills it. */
export interface Filling {
  readonly candyCount: number;
  /** 0 once the bottle has been opened. */
  readonly capacity: number;
}

/**
 * Returns how many candies the player has already seen in each bottle, from the string saved on the device. The string
 * starts with the number of bottles.
 */
export function parseSeenCandies(text: string | null): readonly number[] {
  const [savedBottleCount, ...seenCounts] = (text ?? '').split(',');
  return Array.from({ length: BOTTLE_COUNT }, (_, index) => {
    const candies = savedBottleCount === String(BOTTLE_COUNT) ? Math.floor(Number(seenCounts[index])) : 0;
    return candies > 0 ? candies : 0;
  });
}

export const formatSeenCandies = (fillings: readonly Filling[]) =>
  [BOTTLE_COUNT, ...fillings.map(({ candyCount }) => candyCount)].join(',');

/**
 * Distributes the player's candies so that each bottle contains what the player last saw there. The returned
 * `candiesLeft` is the number of candies that still have to be poured.
 */
export function distributeCandies(
  gifts: readonly CollectTask[],
  seenCandies: readonly number[],
  candies: number,
) {
  let candiesLeft = candies;
  const bottles: Filling[] = [];
  for (const [index, seenCount] of seenCandies.entries()) {
    const gift = gifts[index];
    if (gift && !gift.hasClaimed) {
      const candyCount = Math.min(seenCount, candiesLeft);
      candiesLeft -= candyCount;
      bottles.push({ candyCount, capacity: gift.needCounts });
    } else {
      bottles.push({ candyCount: 0, capacity: 0 });
    }
  }
  const last = bottles.at(-1)!;
  const isLastFull = last.candyCount >= last.capacity;
  return { bottles, candiesLeft: isLastFull ? 0 : candiesLeft };
}

/** Returns the next bottle to fill and the number of candies for it, or null if there is nothing to pour. */
export function findNextPour(bottles: readonly Filling[], candiesLeft: number) {
  const index = bottles.findIndex(({ candyCount, capacity }) => candyCount < capacity);
  const { candyCount = 0, capacity = 0 } = bottles[index] ?? {};
  return candiesLeft > 0 && index >= 0
    ? { index, candies: Math.min(candiesLeft, capacity - candyCount) }
    : null;
}

/** The fill levels at which each bottle looks fuller, as fractions of its capacity. */
const LEVEL_THRESHOLDS = [[0.5], [0.333, 0.666], [0.25, 0.5, 0.75]];

/** Returns a bottle's visible level. 0 is an empty bottle, and 1 is the lowest level with candies. */
export function getVisibleLevel(bottleIndex: number, { candyCount, capacity }: Filling) {
  const thresholds = LEVEL_THRESHOLDS[bottleIndex]!;
  if (candyCount <= 0) return 0;
  if (candyCount >= capacity) return thresholds.length + 2;
  return 1 + thresholds.filter((threshold) => candyCount / capacity >= threshold).length;
}

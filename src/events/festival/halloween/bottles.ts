import type { CollectTask } from '#model/events/CollectState';

const BOTTLES = 3;

/** The number of candies in a bottle, and the number that fills it. */
export interface Filling {
  readonly now: number;
  /** 0 once the bottle has been opened. */
  readonly need: number;
}

/**
 * Returns how many candies the player has already seen in each bottle, from the text saved on the device. The text
 * starts with the number of bottles.
 */
export function readBottles(text: string | null): readonly number[] {
  const [count, ...seen] = (text ?? '').split(',');
  return Array.from({ length: BOTTLES }, (_, index) => {
    const candies = count === String(BOTTLES) ? Math.floor(Number(seen[index])) : 0;
    return candies > 0 ? candies : 0;
  });
}

export const writeBottles = (bottles: readonly Filling[]) =>
  [BOTTLES, ...bottles.map(({ now }) => now)].join(',');

/**
 * Puts the player's candies into the bottles where the player saw them last. `left` is the number of candies that still
 * have to be poured.
 */
export function share(gifts: readonly CollectTask[], seen: readonly number[], candies: number) {
  let left = candies;
  const bottles = seen.map((before, index): Filling => {
    const gift = gifts[index];
    if (!gift || gift.hasClaimed) return { now: 0, need: 0 };
    const now = Math.min(before, left);
    left -= now;
    return { now, need: gift.needCounts };
  });
  const last = bottles.at(-1)!;
  return { bottles, left: last.now >= last.need ? 0 : left };
}

/** Returns the next bottle to fill and the number of candies for it, or null if there is nothing to pour. */
export function findPour(bottles: readonly Filling[], left: number) {
  const index = bottles.findIndex(({ now, need }) => now < need);
  const { now = 0, need = 0 } = bottles[index] ?? {};
  return left > 0 && index >= 0 ? { index, candies: Math.min(left, need - now) } : null;
}

/** For each bottle, the shares of its full content at which it looks fuller. */
const STEPS = [[0.5], [0.333, 0.666], [0.25, 0.5, 0.75]];

/** Returns the visible level of a bottle. 0 is an empty bottle, and 1 the lowest level with candies. */
export function levelOf(index: number, { now, need }: Filling) {
  const steps = STEPS[index]!;
  if (now <= 0) return 0;
  return now >= need ? steps.length + 2 : 1 + steps.filter((step) => now / need >= step).length;
}

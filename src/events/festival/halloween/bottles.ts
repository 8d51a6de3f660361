import type { CollectTask } from '#model/events/CollectState';

const BOTTLES = 3;

/** In candies. */
export interface Filling {
  readonly now: number;
  /** 0 once it has been opened. */
  readonly need: number;
}

/** What the device keeps: how many bottles there are, then what the player has seen in each. */
export function readBottles(text: string | null): readonly number[] {
  const [count, ...seen] = (text ?? '').split(',');
  return Array.from({ length: BOTTLES }, (_, index) => {
    const candies = count === String(BOTTLES) ? Math.floor(Number(seen[index])) : 0;
    return candies > 0 ? candies : 0;
  });
}

export const writeBottles = (bottles: readonly Filling[]) =>
  [BOTTLES, ...bottles.map(({ now }) => now)].join(',');

/** Shares out the candies that there are as they were seen last; `left` have still to be poured. */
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

/** The next bottle that takes candies, and how many. */
export function findPour(bottles: readonly Filling[], left: number) {
  const index = bottles.findIndex(({ now, need }) => now < need);
  const { now = 0, need = 0 } = bottles[index] ?? {};
  return left > 0 && index >= 0 ? { index, candies: Math.min(left, need - now) } : null;
}

/** At which share of its price each bottle looks fuller. */
const STEPS = [[0.5], [0.333, 0.666], [0.25, 0.5, 0.75]];

/** 0 is empty, 1 the lowest level. */
export function levelOf(index: number, { now, need }: Filling) {
  const steps = STEPS[index]!;
  if (now <= 0) return 0;
  return now >= need ? steps.length + 2 : 1 + steps.filter((step) => now / need >= step).length;
}

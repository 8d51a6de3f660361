import { expect, test, vi } from 'vitest';
import { GAME_TYPE } from '#game/table/variants';
import { realTime } from './clock';
import { NO_PAUSES } from './referee/times';
import type { TableClock } from './tables/types';
import { playGame } from './testing/playGame';
import { weather } from './testing/storm';

/** Whoever is gone loses soon. */
const hurried: TableClock = { ...realTime, after: (seconds, step) => realTime.after(seconds / 300, step) };
const STAKES_KEPT = 100;

test.each([1, 2])('whatever breaks off, coins add up (%i)', async (seed) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { coins } = await weather(
    Object.values(GAME_TYPE).map((variant) => (guests, random) => playGame(guests, variant, 10, random)),
    seed,
    5,
    { times: NO_PAUSES, clock: hurried },
  );
  const lost = 400_000 - coins.reduce((sum, each) => sum + each);
  expect(lost % STAKES_KEPT, 'each finished game costs both together the same').toBe(0);
  expect(lost).toBeLessThanOrEqual(15 * STAKES_KEPT);
});

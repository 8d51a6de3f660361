import { expect, test } from 'vitest';
import { getReward } from './tournament';

const SHARES = { pools: 70, first: 15, second: 10, third: 5 };

test.each([
  ['an extra for the second', 500, 2, { pool: 1_000_000, scores: 10_000 }, SHARES, 135_000],
  ['halves are rounded up', 1, 0, { pool: 1000, scores: 8 }, SHARES, 88],
  [
    'without a share all is shared out by score',
    300,
    0,
    { pool: 20_000, scores: 1000 },
    { ...SHARES, pools: 0 },
    6000,
  ],
  ['nobody has scored', 0, 1, { pool: 20_000, scores: 0 }, SHARES, 0],
  ['nothing is known of the shares', 500, 1, { pool: 20_000, scores: 1000 }, null, 0],
])('%s', (_, score, rank, pot, shares, reward) => {
  expect(getReward(score, rank, pot, shares)).toBe(reward);
});

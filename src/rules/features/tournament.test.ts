import { expect, test } from 'vitest';
import { getReward } from './tournament';

const SHARES = { pools: 70, first: 15, second: 10, third: 5 };

test.each([
  ['adds a bonus for second place', 500, 2, { pool: 1_000_000, scores: 10_000 }, SHARES, 135_000],
  ['rounds half a coin up', 1, 0, { pool: 1000, scores: 8 }, SHARES, 88],
  [
    'divides the whole pool by score if no share is set',
    300,
    0,
    { pool: 20_000, scores: 1000 },
    { ...SHARES, pools: 0 },
    6000,
  ],
  ['pays nothing if all scores are 0', 0, 1, { pool: 20_000, scores: 0 }, SHARES, 0],
  ['pays nothing if the shares are unknown', 500, 1, { pool: 20_000, scores: 1000 }, null, 0],
])('the calculation of tournament prizes %s', (_, score, rank, pot, shares, reward) => {
  expect(getReward(score, rank, pot, shares)).toBe(reward);
});

import { expect, it } from 'vitest';
import { findNextPour, getVisibleLevel, parseSeenCandies, distributeCandies } from './bottles';

it.each([
  ['3,40,0,7', [40, 0, 7]],
  ['3,-5,2.9,x', [0, 2, 0]],
  ['2,40,10', [0, 0, 0]],
  [null, [0, 0, 0]],
])(
  'restores the saved number of candies in each bottle, or 0 if it is invalid (saved: $0)',
  (text, candies) => {
    expect(parseSeenCandies(text)).toEqual(candies);
  },
);

const gift = (giftId: number, hasClaimed: boolean) => ({
  giftId,
  hasClaimed,
  needCounts: 100 * giftId,
  reward: [],
});

it('pours only candies that the player has not yet seen in a bottle', () => {
  const gifts = [gift(1, true), gift(2, false), gift(3, false)];
  const { bottles, candiesLeft } = distributeCandies(gifts, [100, 150, 0], 260);
  expect([bottles.map(({ candyCount }) => candyCount), candiesLeft]).toEqual([[0, 150, 0], 110]);
  expect(findNextPour(bottles, candiesLeft)).toEqual({ index: 1, candies: 50 });
  const full = distributeCandies(gifts, [0, 200, 300], 900);
  expect([full.candiesLeft, findNextPour(full.bottles, full.candiesLeft)]).toEqual([0, null]);
  // The player has spent candies since then, so the bottles are less full.
  expect(distributeCandies(gifts, [0, 150, 40], 20).bottles.map(({ candyCount }) => candyCount)).toEqual([
    0, 20, 0,
  ]);
});

it('raises the visible fill level of a bottle in steps', () => {
  const levels = [0, 1, 74, 75, 150, 225, 300].map((candyCount) =>
    getVisibleLevel(2, { candyCount, capacity: 300 }),
  );
  expect(levels).toEqual([0, 1, 1, 2, 3, 4, 5]);
});

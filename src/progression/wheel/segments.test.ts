import { expect, it } from 'vitest';
import { readPrize, getDegreesToSegment } from './segments';

const keyed = <T>(list: readonly T[]) => Object.fromEntries(list.map((value, index) => [index + 1, value]));

const createWheelData = (coins: number, vip: number, times: number) => ({
  coins,
  times: { is: keyed([vip, times]) },
  spincoins: keyed([500, 7500, 1000, 7500, 2000]),
  spintimes: keyed([1, 2, 3, 4, 5, 6].map((level) => ({ is: keyed([level, level + 1]) }))),
});

it.each([
  ['the last segment with the won number of coins', 2, createWheelData(7500, 2, 3), true, [3, 1, 3]],
  [
    'a multiplier of a higher VIP level if the player has won none',
    2,
    createWheelData(500, 0, 1),
    true,
    [0, 4, 6],
  ],
  ['the multiplier from the server at the highest VIP level', 6, createWheelData(500, 3, 1), true, [0, 2, 4]],
  ['no multiplier if no segment shows the won multiplier', 2, createWheelData(1, 0, 1), false, [0, -1, 1]],
])('the prize wheels stop at %s', (_, vip, wheelData, showsMissedMultiplier, stops) => {
  const { coinSegment, timesSegment, shownMultiplier } = readPrize(
    wheelData,
    vip,
    showsMissedMultiplier,
    () => 0.5,
  );
  expect([coinSegment, timesSegment, shownMultiplier.times]).toEqual(stops);
});

it.each([
  [0, 0],
  [1000, 5],
  [3600, -1],
])('a wheel that has turned by %i degrees continues forward to the given segment', (turned, segment) => {
  const degrees = getDegreesToSegment(turned, segment);
  expect(degrees).toBeGreaterThan(0);
  expect((turned + degrees) % 360).toBe((30 * segment + 360) % 360);
});

import { pickRandom, randomBetween } from '../chance';

const BOX_COUNT = 4;

interface Boxes<Prize> {
  readonly prizes: readonly Prize[];
  /** Index of the box that the player gets. */
  readonly wonIndex: number;
  readonly isFound: boolean;
}

/**
 * Fills the gift boxes from which the player picks one. One of them contains the `sought` prize, if there is any. The
 * player finds it in at least every second pick.
 */
export function fillBoxes<Prize>(sought: Prize | null, other: () => Prize, hasMissed: boolean): Boxes<Prize> {
  const prizes = Array.from({ length: BOX_COUNT }, other);
  const place = randomBetween(0, BOX_COUNT - 1);
  if (sought) prizes[place] = sought;
  const isFound = sought !== null && (hasMissed || Math.random() < 0.5);
  const others = [...prizes.keys()].filter((index) => !sought || index !== place);
  return { prizes, wonIndex: isFound ? place : pickRandom(others), isFound };
}

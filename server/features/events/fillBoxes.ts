import { pickRandom, randomBetween } from '../chance';

const BOX_COUNT = 4;

interface Boxes<Prize> {
  readonly prizes: readonly Prize[];
  /** Index of the box that the player gets. */
  readonly wonIndex: number;
  readonly isFound: boolean;
}

/**
 * Fills the gift boxes of an event and decides which prize the player gets, no matter which box they pick. If there is
 * a `soughtPrize`, one box contains it, and the player never misses it twice in a row. `createOtherPrize` fills all
 * other boxes.
 */
export function fillBoxes<Prize>(
  soughtPrize: Prize | null,
  createOtherPrize: () => Prize,
  hasMissed: boolean,
): Boxes<Prize> {
  const prizes = Array.from({ length: BOX_COUNT }, createOtherPrize);
  const randomIndex = randomBetween(0, BOX_COUNT - 1);
  if (!soughtPrize) return { prizes, wonIndex: randomIndex, isFound: false };
  prizes[randomIndex] = soughtPrize;
  const isFound = hasMissed || Math.random() < 0.5;
  const otherIndexes = [...prizes.keys()].filter((index) => index !== randomIndex);
  return { prizes, wonIndex: isFound ? randomIndex : pickRandom(otherIndexes), isFound };
}

import { bench } from 'vitest';
import { RezUrideUtil } from './RezUrideUtil';
import { createRandom, dealCards } from '#testing/testCards';

const COUNT = 1000;

for (const [name, ranks] of [
  ['random hands', 13],
  ['hands from five ranks', 5],
  ['hands full of melds', 3],
] as const) {
  const random = createRandom(1);
  const hands = Array.from({ length: COUNT }, () => dealCards(random, ranks, ranks === 3 ? 10 : 11));
  let next = 0;
  bench(`sort ${name}`, () => {
    RezUrideUtil.sortCard(hands[next++ % COUNT]!);
  });
}

import type { ClientCardId } from '#data/cards';

const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const SUITS = 'DCHS';

/** Cards from a text such as "AD 10C KS". */
export const parse = (text: string) =>
  text
    .split(' ')
    .filter(Boolean)
    .map((card) => (4 * RANKS.indexOf(card.slice(0, -1)) + SUITS.indexOf(card.at(-1)!)) as ClientCardId);

export const write = (cards: readonly ClientCardId[]) =>
  cards.map((card) => RANKS[card >> 2]! + SUITS[card & 3]!).join(' ');

/** A source of chance that repeats, from 0 to below 1. */
export function createRandom(seed: number) {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/** A random hand from the lowest ranks: the fewer of them, the more melds. */
export function deal(random: () => number, ranks: number, count: number): ClientCardId[] {
  const deck = Array.from({ length: 4 * ranks }, (_, card) => card as ClientCardId);
  return Array.from({ length: count }, () => deck.splice(Math.floor(random() * deck.length), 1)[0]!);
}

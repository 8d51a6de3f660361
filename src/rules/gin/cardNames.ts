import type { ClientCardId } from '#data/cards';

const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const SUITS = 'DCHS';

/** Cards by their names, such as "AD 10C KS". */
export const parse = (text: string) =>
  text
    .split(' ')
    .filter(Boolean)
    .map((card) => (4 * RANKS.indexOf(card.slice(0, -1)) + SUITS.indexOf(card.at(-1)!)) as ClientCardId);

export const write = (cards: readonly ClientCardId[]) =>
  cards.map((card) => RANKS[card >> 2]! + SUITS[card & 3]!).join(' ');

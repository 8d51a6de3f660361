import { type ClientCardId, rankOf, suitOf, valueOf } from '#data/cards';

/** The cards are bits, one for each place in the hand. */
interface Meld {
  readonly cards: number;
  readonly saved: number;
}

/**
 * What a melded card saves: its points, and one more in the low bits. So of two ways with equal deadwood points the
 * one with fewer deadwood cards saves more.
 */
const savingOf = (card: ClientCardId) => valueOf(card) * 16 + 1;

function listMelds(hand: readonly ClientCardId[]): Meld[] {
  const melds: Meld[] = [];
  const bits = new Int32Array(56);
  for (let i = 0; i < hand.length; i++) bits[hand[i]!] = 1 << i;

  for (let suit = 0; suit < 4; suit++)
    for (const first of hand) {
      if (suitOf(first) !== suit) continue;
      let cards = 0;
      let saved = 0;
      for (let card = first; bits[card]; card = (card + 4) as ClientCardId) {
        cards |= bits[card]!;
        saved += savingOf(card);
        if (card >= first + 8) melds.push({ cards, saved });
      }
    }

  // Cards of one rank lie side by side.
  for (let i = 2; i < hand.length; i++) {
    const rank = rankOf(hand[i]!);
    if (rankOf(hand[i - 2]!) !== rank) continue;
    const saved = savingOf(hand[i]!);
    melds.push({ cards: 0b111 << (i - 2), saved: 3 * saved });
    if (i < 3 || rankOf(hand[i - 3]!) !== rank) continue;
    // One of the four may be in a run.
    for (const cards of [0b1111, 0b1101, 0b1011])
      melds.push({ cards: cards << (i - 3), saved: (cards === 0b1111 ? 4 : 3) * saved });
  }
  return melds;
}

/**
 * The melds that leave the fewest deadwood points, and among those the fewest cards. On a tie the first in this order
 * win: runs before sets, runs by suit, lowest card and length, sets by rank. The hand is sorted by id.
 */
export function findMelds(hand: readonly ClientCardId[]): ClientCardId[][] {
  const melds = listMelds(hand);
  const path: Meld[] = [];
  let best: Meld[] = [];
  let mostSaved = 0;

  const search = (next: number, used: number, saved: number) => {
    if (saved > mostSaved) {
      mostSaved = saved;
      best = path.slice();
    }
    for (let i = next; i < melds.length; i++) {
      const meld = melds[i]!;
      if (meld.cards & used) continue;
      path.push(meld);
      search(i + 1, used | meld.cards, saved + meld.saved);
      path.pop();
    }
  };
  search(0, 0, 0);
  return best.map(({ cards }) => hand.filter((_, i) => cards & (1 << i)));
}

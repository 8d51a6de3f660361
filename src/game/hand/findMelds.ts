import { type ClientCardId, valueOf } from '#data/cards';

const CARD_COUNT = 52;

/** The cards are bits, one for each place in the hand. */
interface Meld {
  readonly cards: number;
  readonly saved: number;
}

/**
 * What a melded card saves: its points, and one more in the low bits. So of two ways with equal deadwood points the
 * one with fewer deadwood cards saves more.
 */
const savingOf = (card: number) => valueOf(card as ClientCardId) * 16 + 1;

function listMelds(hand: readonly ClientCardId[]): Meld[] {
  const bits = new Int32Array(CARD_COUNT + 4);
  for (let i = 0; i < hand.length; i++) bits[hand[i]!] = 1 << i;
  const melds: Meld[] = [];

  for (let suit = 0; suit < 4; suit++)
    for (let first = suit; first < CARD_COUNT; first += 4) {
      let cards = 0;
      let saved = 0;
      for (let card = first; bits[card]; card += 4) {
        cards |= bits[card]!;
        saved += savingOf(card);
        if (card >= first + 8) melds.push({ cards, saved });
      }
    }

  for (let card = 0; card < CARD_COUNT; card += 4) {
    const suits = [bits[card]!, bits[card + 1]!, bits[card + 2]!, bits[card + 3]!].filter(Boolean);
    if (suits.length < 3) continue;
    const cards = suits.reduce((all, suit) => all | suit);
    const saved = savingOf(card);
    melds.push({ cards, saved: saved * suits.length });
    // The fourth may be in a run.
    if (suits.length === 4) for (const suit of suits) melds.push({ cards: cards ^ suit, saved: saved * 3 });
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

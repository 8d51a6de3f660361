import { type ClientCardId, rankOf, suitOf } from '#data/cards';

const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const SUITS = ['d', 'c', 'h', 's'];

/** This card back comes with a deck in four colours. Spades and hearts look the same in both. */
const FOUR_COLOUR_BACK = 15;
const FOUR_COLOURED = ['d', 'c'];

/** The name of a card's face in the deck of its owner, or the plain back without a card. */
export function getCardPicture(card: ClientCardId | null, cardBackId = 1) {
  if (card === null) return 'card/back';
  const suit = SUITS[suitOf(card)]!;
  const deck = cardBackId === FOUR_COLOUR_BACK && FOUR_COLOURED.includes(suit) ? 'card-four-colours' : 'card';
  return `${deck}/${RANKS[rankOf(card)]}${suit}`;
}

/** Player level that unlocks the first book of the card album. */
export const FIRST_BOOK_LEVEL = 5;
/** Fraction of a book's cards that the player needs to unlock the next book. */
export const NEXT_BOOK_SHARE = 0.7;

/** Coins that the player gets for selling a duplicate card. */
export const SPARE_CARD_COINS = 100;

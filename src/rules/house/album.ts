/** The first book of the album opens with this level, */
export const FIRST_BOOK_LEVEL = 5;
/** each further one with this part of the cards of the book before it. */
export const NEXT_BOOK_SHARE = 0.7;

/** The coins for which the house takes back a spare card. */
export const SPARE_CARD = 100;

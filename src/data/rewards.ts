/** The server's numbers for the types of rewards. */
export const REWARD = {
  COINS: 1,
  DIAMONDS: 2,
  /** The amount is a number of days, as for `PRIVATE` and `DISCARD_READER`. */
  AUTO_SORT: 3,
  PRIVATE: 4,
  /** The amount is the id of the item, as for all designs and avatars. */
  SCENE: 5,
  CARD_BACK: 6,
  GIN_EFFECT: 7,
  DISCARD_READER: 8,
  SUIT: 9,
  ICON: 10,
  /** Cards of the album with three stars (`CARDS`) or four stars (`RARE_CARDS`). The amount is their number. */
  CARDS: 11,
  RARE_CARDS: 12,
} as const;

/** Types of extra rewards for a new level, besides coins. Their numbers differ from those in `REWARD`. */
export const LEVEL_BONUS = {
  SCENE: 1,
  CARD_BACK: 2,
  GIN_EFFECT: 3,
  PRIVATE: 4,
  AUTO_SORT: 5,
  BOOK: 6,
} as const;

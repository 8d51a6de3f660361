/** The server's numbers of what players can get. */
export const REWARD = {
  COINS: 1,
  DIAMONDS: 2,
  /** So many days of it. */
  AUTO_SORT: 3,
  PRIVATE: 4,
  /** Of these the amount says which one. */
  SCENE: 5,
  CARD_BACK: 6,
  GIN_EFFECT: 7,
  DISCARD_READER: 8,
  SUIT: 9,
  ICON: 10,
  /** So many cards of the album with three stars, or with four. */
  CARDS: 11,
  RARE_CARDS: 12,
} as const;

/** What comes with a new level besides coins, as the message about it numbers that. */
export const LEVEL_BONUS = {
  SCENE: 1,
  CARD_BACK: 2,
  GIN_EFFECT: 3,
  PRIVATE: 4,
  AUTO_SORT: 5,
  BOOK: 6,
} as const;

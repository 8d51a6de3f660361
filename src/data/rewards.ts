/** Types of rewards, as numbered by the server. */
export const REWARD = {
  COINS: 1,
  DIAMONDS: 2,
  /** For `AUTO_SORT`, `PRIVATE` and `DISCARD_READER`, the amount is a number of days. */
  AUTO_SORT: 3,
  PRIVATE: 4,
  /** For designs and avatars, the amount is the id of the item. */
  SCENE: 5,
  CARD_BACK: 6,
  GIN_EFFECT: 7,
  DISCARD_READER: 8,
  SUIT: 9,
  ICON: 10,
  /** Album cards with three stars (`CARDS`) or four stars (`RARE_CARDS`). The amount is the number of cards. */
  CARDS: 11,
  RARE_CARDS: 12,
} as const;

/**
 * Types of extra rewards for reaching a new level, in addition to coins. Their numbers differ from those in `REWARD`.
 */
export const LEVEL_BONUS = {
  SCENE: 1,
  CARD_BACK: 2,
  GIN_EFFECT: 3,
  PRIVATE: 4,
  AUTO_SORT: 5,
  BOOK: 6,
} as const;

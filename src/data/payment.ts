/** What the player unlocks a face or a part of a suit with, as he tells the server. */
export const PAID_IN = { COINS: 1, DIAMONDS: 2 } as const;

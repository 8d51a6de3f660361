/** Price in flowers of a box in each of the four baskets of the Mother's Day event. */
export const flowerPrices = [10, 20, 40, 70];

/** The server's level after the big win has been paid. Until then, the level is twice the number of completed baskets. */
export const ALL_OPEN_LEVEL = 7;

/** Coins that each further key is worth after all baskets have been completed. */
export const KEY_COINS = 120_000;

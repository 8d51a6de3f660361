/** Price of a box, in flowers, for each of the four baskets in the Mother's Day event. */
export const flowerPrices = [10, 20, 40, 70];

/**
 * The level that the server sends once all baskets are complete and the big win has been paid. Until then, the level is
 * twice the number of completed baskets.
 */
export const ALL_OPEN_LEVEL = 7;

/**
 * A box can contain the key to the next basket. Once all baskets are complete, the player gets this many coins instead.
 */
export const KEY_COINS = 120_000;

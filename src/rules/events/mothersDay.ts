/** What each basket of Mother's Day takes. */
export const flowerPrices = [10, 20, 40, 70];

/** The level at which the big win has been paid. Until then there are two for each basket. */
export const ALL_OPEN = 7;

/** The coins that a key is worth once there is nothing left to open. */
export const KEY_COINS = 120_000;

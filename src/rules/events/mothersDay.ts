/** What each basket of Mother's Day takes. */
export const flowerPrices = [10, 20, 40, 70];

/** The level at which the big win has been paid. Until then there are two for each basket. */
export const ALL_OPEN = 7;

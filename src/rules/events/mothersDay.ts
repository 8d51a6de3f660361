/** What each basket of Mother's Day takes. */
export const flowerPrices = [10, 20, 40, 70];

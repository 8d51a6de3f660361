const PRICES = [10, 10, 15, 20, 20, 20];

/** What a box takes in each tent of the park, in its own coins. */
export const parkPrice = (tent: number) => PRICES[tent] ?? PRICES[0]!;

/** The coins that each tent pays once all its boxes are open, and those of the gift after the last. */
export const tentCoins = [10_000, 20_000, 30_000];
export const PARK_GIFT = 100_000;

const PRICES = [10, 10, 15, 20, 20, 20];

/** What a box takes in each tent of the park, in its own coins. */
export const parkPrice = (tent: number) => PRICES[tent] ?? PRICES[0]!;

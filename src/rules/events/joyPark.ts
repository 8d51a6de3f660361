const BOX_PRICES = [10, 10, 15, 20, 20, 20];

/** Returns the price of a gift box in a tent of the amusement park event, in park coins. */
export const getBoxPrice = (tentNumber: number) => BOX_PRICES[tentNumber] ?? BOX_PRICES[0]!;

/**
 * Coins that the player wins for opening all boxes in a tent. After the last tent, the player also wins
 * `PARK_GIFT_COINS`.
 */
export const tentCoins = [10_000, 20_000, 30_000];
export const PARK_GIFT_COINS = 100_000;

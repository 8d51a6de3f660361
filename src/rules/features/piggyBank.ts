/** Number of coins at which the piggy bank is full. */
export const FULL_COINS = 600_000;

export const isPiggyBankFull = (coins: number) => coins >= FULL_COINS;

/** Number of coins at which the piggy bank is full. */
export const FULL = 600_000;

export const isFull = (coins: number) => coins >= FULL;

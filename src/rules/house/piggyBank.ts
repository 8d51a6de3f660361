/** From so many coins on the pig looks full. */
export const FULL = 600_000;

export const isFull = (coins: number) => coins >= FULL;

/** From so many coins on the pig looks full. */
const FULL = 600_000;

export const isFull = (coins: number) => coins >= FULL;

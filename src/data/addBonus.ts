/** Adds a percentage bonus to an amount and rounds down to whole coins. */
export const addBonus = (amount: number, percent: number) => Math.floor((amount * (100 + percent)) / 100);

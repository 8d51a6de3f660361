/** An amount with so many per cent more, in whole coins. */
export const addBonus = (amount: number, percent: number) => Math.floor((amount * (100 + percent)) / 100);

/** Dice for who has none left, from the smallest pack to the largest. The server sells by the same table. */
export const dicePacks = [
  { name: 'snake.199sale', price: '$1.99', points: 2, dice: 20, coins: 100_000 },
  { name: 'snake.699sale', price: '$6.99', points: 7, dice: 80, coins: 500_000 },
  { name: 'snake.2999sale', price: '$29.99', points: 30, dice: 400, coins: 3_000_000 },
] as const;

export type DicePack = (typeof dicePacks)[number];

import { tell } from '../messages';
import type { Area } from './answers';

/** Goes into the bank with each hand. */
const A_HAND = 500;

/** Saves coins for players while they play, which are theirs once they have paid for it. */
export const piggyBank: Area = {
  items: {
    piggybank: {
      points: 4,
      isOnSale: ({ moneyBox }) => moneyBox > 0,
      bring: ({ moneyBox }) => ({ coins: moneyBox, traits: { moneyBox: 0 } }),
      tell: (user) => tell(user, 'openmoneybox', { i: 0 }),
    },
  },
  deal({ players }, userId) {
    const moneyBox = players.get(userId).moneyBox + A_HAND;
    players.change(userId, { moneyBox });
    return { moneyboxadd: A_HAND, moneyboxtotal: moneyBox };
  },
};

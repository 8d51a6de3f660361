import { REWARD } from '#data/rewards';
import { answers, type Area } from '../answers';
import { createGifts } from './threeGifts';

const festival = createGifts({
  event: 'halloween',
  game: [10, 50],
  day: 300,
  gifts: [
    { price: 100, rewards: [{ key: REWARD.SUIT, value: 8 }] },
    {
      price: 200,
      rewards: [
        { key: REWARD.COINS, value: 50_000 },
        { key: REWARD.DISCARD_READER, value: 3 },
      ],
    },
    {
      price: 300,
      rewards: [
        { key: REWARD.COINS, value: 100_000 },
        { key: REWARD.AUTO_SORT, value: 7 },
        { key: REWARD.PRIVATE, value: 7 },
      ],
    },
  ],
});

/** Candies fill three bottles. */
export const halloween: Area = {
  gains: festival.gains,
  answers: answers({
    halloweenActivity(caller) {
      const { gifts, ...state } = festival.describe(caller);
      return { ...state, halloweenGift: gifts };
    },
    claimHalloweenActivity: (caller, { giftId }) => festival.open(caller, giftId),
  }),
};

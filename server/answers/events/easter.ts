import { REWARD } from '#data/rewards';
import { EVENT_FACE } from '#rules/events/faces';
import { answers, type Area } from '../answers';
import { within } from '../chance';
import { createGifts } from './threeGifts';

/** On the rabbit's way to each basket. */
const HOLES = [4, 5, 6];

const festival = createGifts({
  event: 'easter',
  game: [3, 8],
  day: 30,
  gifts: [
    {
      price: 30,
      rewards: [
        { key: REWARD.COINS, value: 20_000 },
        { key: REWARD.AUTO_SORT, value: 1 },
      ],
    },
    {
      price: 45,
      rewards: [
        { key: REWARD.COINS, value: 50_000 },
        { key: REWARD.PRIVATE, value: 3 },
      ],
    },
    {
      price: 60,
      rewards: [
        { key: REWARD.COINS, value: 100_000 },
        { key: REWARD.ICON, value: EVENT_FACE.EASTER },
        { key: REWARD.SUIT, value: 16 },
      ],
    },
  ],
});

/** Eggs fill three baskets, and a rabbit that hops from one to the next finds coins on its way. */
export const easter: Area = {
  gains: festival.gains,
  answers: answers({
    easterActivity(caller) {
      const { gifts, ...state } = festival.describe(caller);
      return { ...state, eastergift: gifts.map((gift) => ({ ...gift, goldList: [] })) };
    },
    claimEasterActivity(caller, { giftId }) {
      const goldList = Array.from({ length: HOLES[giftId - 1] ?? 0 }, () => 100 * within(5, 20));
      const found = goldList.map((value) => ({ key: REWARD.COINS, value }));
      return { ...festival.open(caller, giftId, found), goldList };
    },
  }),
};

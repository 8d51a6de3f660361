import { REWARD } from '#data/rewards';
import { defineHandlers, type ServerFeature } from '../ServerFeature';
import { createFestival } from './createFestival';

const festival = createFestival({
  event: 'halloween',
  itemsPerWin: [10, 50],
  maxItemsPerDay: 300,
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

/** The Halloween event: players win candies in games and fill three bottles with them to get rewards. */
export const halloween: ServerFeature = {
  getGains: festival.getGains,
  handlers: defineHandlers({
    halloweenActivity(context) {
      const { gifts, ...state } = festival.getState(context);
      return { ...state, halloweenGift: gifts };
    },
    claimHalloweenActivity: (context, { giftId }) => festival.openGift(context, giftId),
  }),
};

import { REWARD } from '#data/rewards';
import { defineHandlers, type ServerFeature } from '../ServerFeature';
import { createFestival } from './createFestival';

const festival = createFestival({
  event: 'thanksgiving',
  itemsPerWin: [10, 50],
  maxItemsPerDay: 300,
  gifts: [
    {
      price: 100,
      rewards: [
        { key: REWARD.COINS, value: 20_000 },
        { key: REWARD.AUTO_SORT, value: 1 },
      ],
    },
    {
      price: 200,
      rewards: [
        { key: REWARD.COINS, value: 50_000 },
        { key: REWARD.DISCARD_READER, value: 3 },
      ],
    },
    { price: 300, rewards: [{ key: REWARD.SUIT, value: 9 }] },
  ],
});

/** The Thanksgiving event: players win turkeys in games and trade them for three covered dishes with rewards. */
export const thanksgiving: ServerFeature = {
  getGains: festival.getGains,
  handlers: defineHandlers({
    thanksDayActivity(context) {
      const { gifts, ...state } = festival.getState(context);
      return { ...state, thanksDaygift: gifts };
    },
    claimThanksDayActivity: (context, { giftId }) => festival.openGift(context, giftId),
  }),
};

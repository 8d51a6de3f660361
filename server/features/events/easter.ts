import { REWARD } from '#data/rewards';
import { EVENT_AVATAR } from '#rules/events/avatars';
import { defineHandlers, type ServerFeature } from '../ServerFeature';
import { randomBetween } from '../chance';
import { createFestival } from './createFestival';

/** Number of holes with coins that the rabbit finds on its way to each basket. */
const HOLES_PER_BASKET = [4, 5, 6];

const festival = createFestival({
  event: 'easter',
  itemsPerWin: [3, 8],
  maxItemsPerDay: 30,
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
        { key: REWARD.ICON, value: EVENT_AVATAR.EASTER },
        { key: REWARD.SUIT, value: 16 },
      ],
    },
  ],
});

/**
 * The Easter event: players win eggs in games and fill three baskets with them. A rabbit finds extra coins on its way
 * to each basket.
 */
export const easter: ServerFeature = {
  getGains: festival.getGains,
  handlers: defineHandlers({
    easterActivity(context) {
      const { gifts, ...state } = festival.getState(context);
      return { ...state, eastergift: gifts.map((gift) => ({ ...gift, goldList: [] })) };
    },
    claimEasterActivity(context, { giftId }) {
      const goldList = Array.from(
        { length: HOLES_PER_BASKET[giftId - 1] ?? 0 },
        () => 100 * randomBetween(5, 20),
      );
      const extraRewards = goldList.map((value) => ({ key: REWARD.COINS, value }));
      return { ...festival.openGift(context, giftId, extraRewards), goldList };
    },
  }),
};

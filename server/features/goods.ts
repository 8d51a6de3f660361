import { FOR_LIFE, TRIAL_OFFERED, TIMED_ITEMS } from '#data/timedItems';
import { Refusal } from '../refusal';
import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';
import { extendByDays, type TimedTrait } from './timeLimits';

const createOffer = (id: number, type: number, days: number, price: number) => ({
  id,
  type,
  time: days,
  amount: price,
});

/**
 * Offers to unlock private tables, auto sort or the discard reader, with the number of days (or `FOR_LIFE`) and the
 * price in diamonds.
 */
export const OFFERS = [
  createOffer(1, TIMED_ITEMS.PRIVATE, 3, 30),
  createOffer(2, TIMED_ITEMS.PRIVATE, 7, 70),
  createOffer(3, TIMED_ITEMS.PRIVATE, 30, 250),
  createOffer(4, TIMED_ITEMS.AUTO_SORT, 7, 30),
  createOffer(5, TIMED_ITEMS.AUTO_SORT, 30, 70),
  createOffer(6, TIMED_ITEMS.AUTO_SORT, FOR_LIFE, 300),
  createOffer(9, TIMED_ITEMS.DISCARD_READER, 1, 30),
  createOffer(10, TIMED_ITEMS.DISCARD_READER, 7, 210),
];

/** Sells the player more time with a feature. The payment and the new end are saved in one transaction. */
function buyTimedFeature(
  { user, players, player }: RequestContext,
  offerId: number | null,
  type: number,
  trait: TimedTrait,
) {
  const offer = OFFERS.find((offer) => offer.id === offerId && offer.type === type);
  if (!offer) throw new Refusal(null, "This offer isn't available.");
  const { userId, diamonds, [trait]: oldEndTime } = player;
  if (oldEndTime === FOR_LIFE) throw new Refusal(null, 'You already own this forever.');
  const endTime = offer.time === FOR_LIFE ? FOR_LIFE : extendByDays(player, oldEndTime, offer.time);
  players.ledger.saveTransaction(
    `${trait} of ${userId} until ${endTime}`,
    [{ userId, diamonds: -offer.amount }],
    () => players.changeTraits(userId, { [trait]: endTime }),
  );
  user.setVariables({ dia: diamonds - offer.amount });
  return { i: endTime };
}

/**
 * Features that players can unlock with diamonds, for a number of days or for life. The discard reader also comes with
 * one free day.
 */
export const goods: ServerFeature = {
  lists: {
    exhangelist: () => ({ list: OFFERS }),
  },
  handlers: defineHandlers({
    privateexhange: (context, { i }) => buyTimedFeature(context, i, TIMED_ITEMS.PRIVATE, 'privateEnd'),
    autosortexhange: (context, { i }) => buyTimedFeature(context, i, TIMED_ITEMS.AUTO_SORT, 'autoSortEnd'),
    showcardsexhange: (context, { i }) =>
      buyTimedFeature(context, i, TIMED_ITEMS.DISCARD_READER, 'showCardsEnd'),
    claimfreeshowcard({ players, player }) {
      const { userId, showCardsEnd, now } = player;
      // The player may have won time with the discard reader since the free day was offered.
      const hasTime = showCardsEnd > now || showCardsEnd === FOR_LIFE;
      if (!hasTime && showCardsEnd !== TRIAL_OFFERED)
        throw new Refusal(null, "You've already used your free day.");
      players.ledger.saveTransaction(`free discard reader of ${userId}`, [], () =>
        players.changeTraits(userId, { showCardsEnd: extendByDays(player, showCardsEnd, 1) }),
      );
      return { i: players.get(userId).showCardsEnd };
    },
  }),
};

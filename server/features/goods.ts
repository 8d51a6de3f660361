import { FOR_LIFE, TRIAL_OFFERED, TIMED_ITEMS } from '#data/timedItems';
import { Refusal } from '../refusal';
import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';
import { extendByDays, type TimedTrait } from './timeLimits';

const offer = (id: number, type: number, time: number, amount: number) => ({ id, type, time, amount });

/**
 * Offers to unlock private tables, auto sort or the discard reader, with the number of days (or `FOR_LIFE`) and the
 * price in diamonds.
 */
export const OFFERS = [
  offer(1, TIMED_ITEMS.PRIVATE, 3, 30),
  offer(2, TIMED_ITEMS.PRIVATE, 7, 70),
  offer(3, TIMED_ITEMS.PRIVATE, 30, 250),
  offer(4, TIMED_ITEMS.AUTO_SORT, 7, 30),
  offer(5, TIMED_ITEMS.AUTO_SORT, 30, 70),
  offer(6, TIMED_ITEMS.AUTO_SORT, FOR_LIFE, 300),
  offer(9, TIMED_ITEMS.DISCARD_READER, 1, 30),
  offer(10, TIMED_ITEMS.DISCARD_READER, 7, 210),
];

/** Charges the diamonds and extends the feature's time in one transaction. */
function buyTimedFeature(
  { user, players, player }: RequestContext,
  offerId: number | null,
  type: number,
  item: TimedTrait,
) {
  const offer = OFFERS.find((each) => each.id === offerId && each.type === type);
  if (!offer) throw new Refusal(null, 'There is no such offer.');
  const { userId, diamonds, [item]: before } = player;
  if (before === FOR_LIFE) throw new Refusal(null, 'This is yours for ever.');
  const end = offer.time === FOR_LIFE ? FOR_LIFE : extendByDays(player, before, offer.time);
  players.ledger.saveTransaction(
    `${item} of ${userId} until ${end}`,
    [{ userId, diamonds: -offer.amount }],
    () => players.changeTraits(userId, { [item]: end }),
  );
  user.setVariables({ dia: diamonds - offer.amount });
  return { i: end };
}

/** Features that players can unlock with diamonds, for some days or for life, and a free day of the discard reader. */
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
      // The player may have won some time with the discard reader before claiming the free day.
      if (showCardsEnd > now || showCardsEnd === FOR_LIFE) return { i: showCardsEnd };
      if (showCardsEnd !== TRIAL_OFFERED) throw new Refusal(null, 'You have had your free day.');
      const end = extendByDays(player, 0, 1);
      players.changeTraits(userId, { showCardsEnd: end });
      return { i: end };
    },
  }),
};

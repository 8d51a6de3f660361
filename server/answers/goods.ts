import { Refusal } from '../refusal';
import { answers, type Area, type Caller } from './answers';
import { addDays, FOR_LIFE, type End } from './days';

/** A free day is on offer. */
const ON_TRIAL = -3;
const TYPES = { PRIVATE: 1, AUTO_SORT: 2, DISCARD_READER: 5 };

const offer = (id: number, type: number, time: number, amount: number) => ({ id, type, time, amount });

/** What can be unlocked for some days, and how many diamonds that takes. */
export const OFFERS = [
  offer(1, TYPES.PRIVATE, 3, 30),
  offer(2, TYPES.PRIVATE, 7, 70),
  offer(3, TYPES.PRIVATE, 30, 250),
  offer(4, TYPES.AUTO_SORT, 7, 30),
  offer(5, TYPES.AUTO_SORT, 30, 70),
  offer(6, TYPES.AUTO_SORT, FOR_LIFE, 300),
  offer(9, TYPES.DISCARD_READER, 1, 30),
  offer(10, TYPES.DISCARD_READER, 7, 210),
];

/** Takes the diamonds and gives the time in one step. */
function unlock({ user, players, player }: Caller, offerId: number | null, type: number, item: End) {
  const offer = OFFERS.find((each) => each.id === offerId && each.type === type);
  if (!offer) throw new Refusal(null, 'There is no such offer.');
  const { userId, diamonds, [item]: before } = player;
  if (before === FOR_LIFE) throw new Refusal(null, 'This is yours for ever.');
  const end = offer.time === FOR_LIFE ? FOR_LIFE : addDays(player, before, offer.time);
  players.ledger.book(`${item} of ${userId} until ${end}`, [{ userId, diamonds: -offer.amount }], () =>
    players.change(userId, { [item]: end }),
  );
  user.setVariables({ dia: diamonds - offer.amount });
  return { i: end };
}

/** What players can have for coins and diamonds. */
export const goods: Area = {
  lists: {
    exhangelist: () => ({ list: OFFERS }),
  },
  answers: answers({
    privateexhange: (caller, { i }) => unlock(caller, i, TYPES.PRIVATE, 'privateEnd'),
    autosortexhange: (caller, { i }) => unlock(caller, i, TYPES.AUTO_SORT, 'autoSortEnd'),
    showcardsexhange: (caller, { i }) => unlock(caller, i, TYPES.DISCARD_READER, 'showCardsEnd'),
    claimfreeshowcard({ players, player }) {
      const { userId, showCardsEnd, now } = player;
      // While the offer waited for its turn he may have won some time.
      if (showCardsEnd > now || showCardsEnd === FOR_LIFE) return { i: showCardsEnd };
      if (showCardsEnd !== ON_TRIAL) throw new Refusal(null, 'You have had your free day.');
      const end = addDays(player, 0, 1);
      players.change(userId, { showCardsEnd: end });
      return { i: end };
    },
  }),
};

import { builtIn } from '#core/outfit/builtIn';
import { answers, Refusal, type Area } from './answers';

const DAY = 86_400;

/** For whom the days never end. */
const FOR_LIFE = -1;
const TYPES = { PRIVATE: 1, AUTO_SORT: 2, DISCARD_READER: 5 };

const offer = (id: number, type: number, time: number, amount: number) => ({ id, type, time, amount });

/** What can be unlocked for some days, and how many diamonds that takes. */
const OFFERS = [
  offer(1, TYPES.PRIVATE, 3, 30),
  offer(2, TYPES.PRIVATE, 7, 70),
  offer(3, TYPES.PRIVATE, 30, 250),
  offer(4, TYPES.AUTO_SORT, 7, 30),
  offer(5, TYPES.AUTO_SORT, 30, 70),
  offer(6, TYPES.AUTO_SORT, FOR_LIFE, 300),
  offer(9, TYPES.DISCARD_READER, 1, 30),
  offer(10, TYPES.DISCARD_READER, 7, 210),
];

/** What players can have for coins and diamonds. */
export const goods: Area = {
  lists: {
    exhangelist: () => ({ list: OFFERS }),
    iconlist: () => ({ icons: Object.values(builtIn.icons()) }),
    cardbacklist: () => ({ cardbacks: Object.values(builtIn.cardBacks()) }),
    sceneslist: () => ({ scenes: Object.values(builtIn.scenes()) }),
    gineffectlist: () => ({ gineffect: Object.values(builtIn.ginEffects()) }),
  },
  answers: answers({
    privateexhange({ user, players, player }, { i: offerId }) {
      const offer = OFFERS.find(({ id, type }) => id === offerId && type === TYPES.PRIVATE);
      if (!offer) throw new Refusal(null, 'There is no such offer.');
      const { userId, diamonds, privateEnd } = player;
      if (diamonds < offer.amount) throw new Refusal(null, "You don't have enough diamonds.");
      const end = Math.max(Math.floor(Date.now() / 1000), privateEnd) + offer.time * DAY;
      players.ledger.book(
        `private tables of ${userId} until ${end}`,
        [{ userId, diamonds: -offer.amount }],
        () => players.change(userId, { privateEnd: end }),
      );
      user.setVariables({ dia: diamonds - offer.amount });
      return { i: end };
    },
  }),
};

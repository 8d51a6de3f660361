import { REWARD } from '#data/rewards';
import { tell, type Told } from '../messages';
import type { Player } from '../players/types';
import { answers, type Area, type Caller } from './answers';
import { addDays, type End } from './days';
import { idOf, type Item } from './items';
import { toGoods, type Reward } from './rewards';

const EACH_HAND = 20;
const WON_HAND = 40;

/** What a level takes until the next one. */
export const experienceFor = (level: number) => 20 * level;

function gain({ level, experience }: Player, amount: number) {
  experience += amount;
  while (experience >= experienceFor(level)) experience -= experienceFor(level++);
  return { level, experience };
}

// What new levels bring

const coinsOf = (level: number) => Math.min(1000 * level, 20_000);

/** As the game reads it: the kind, and which one or how many days. */
const BONUS = { SCENE: 1, CARD_BACK: 2, GIN_EFFECT: 3, PRIVATE: 4, AUTO_SORT: 5, BOOK: 6 };
const TIMED: Partial<Record<number, End>> = {
  [BONUS.PRIVATE]: 'privateEnd',
  [BONUS.AUTO_SORT]: 'autoSortEnd',
};

/** Suits and books open by the level itself: who has it has them. */
const BONUSES: Partial<Record<number, readonly [kind: number, value: number]>> = {
  3: [BONUS.PRIVATE, 1],
  5: [BONUS.BOOK, 1],
  7: [BONUS.AUTO_SORT, 1],
  20: [BONUS.SCENE, 2],
  35: [BONUS.SCENE, 10],
  50: [BONUS.SCENE, 3],
};

/** Each level under a cause of its own, so none is paid twice. */
function giveGifts({ players, player }: Caller) {
  const { userId, level, giftLevel } = player;
  const levels = Array.from({ length: level - giftLevel }, (_, index) => giftLevel + 1 + index);
  return levels.map((giftLevel) => {
    const coins = coinsOf(giftLevel);
    const [kind, value] = BONUSES[giftLevel] ?? [];
    const item = kind && TIMED[kind];
    const end = item && addDays(player, players.get(userId)[item], value!);
    players.ledger.book(`level ${giftLevel} of ${userId}`, [{ userId, coins }], () =>
      players.change(userId, { giftLevel, ...(item && { [item]: end }) }),
    );
    return { amount: coins, ...(kind && { otherbonus: { is: [kind, value!, ...(end ? [end] : [])] } }) };
  });
}

// What is on offer then

interface Offer {
  readonly cents: number;
  readonly coins: number;
  /** Of everything that has an end. */
  readonly days: number;
}

const OFFERS: readonly Offer[] = [
  { cents: 199, coins: 400_000, days: 3 },
  { cents: 499, coins: 1_200_000, days: 7 },
  { cents: 999, coins: 3_000_000, days: 15 },
  { cents: 1999, coins: 7_000_000, days: 30 },
];

const rewardsOf = ({ coins, days }: Offer): Reward[] => [
  { key: REWARD.COINS, value: coins },
  ...[REWARD.PRIVATE, REWARD.AUTO_SORT, REWARD.DISCARD_READER].map((key) => ({ key, value: days })),
];
const nameOf = ({ cents }: Offer) => `levelup.${cents}`;
const pointsOf = ({ cents }: Offer) => Math.round(cents / 100);

function toItem(offer: Offer): Item {
  return { points: pointsOf(offer), bring: (player) => toGoods(player, rewardsOf(offer)) };
}

const row = (key: number, ...valueList: readonly number[]) => ({ key, valueList });

/** Who has bought much, or has little, is offered more. */
const offers: Told<'getLevelPromotionInfo'> = {
  levelGoodList: [row(5, 1, 2), row(10, 1, 2, 3), row(15, 1, 2, 3, 4)],
  vPointGoodList: [row(30, 1, 2), row(1_000_000, 1, 2, 3, 4)],
  chipsGoodList: [row(1_000_000, 1), row(0, 2)],
  goldPromotionBoxInfoMsg: OFFERS.map((offer, index) => ({
    id: index + 1,
    type: 1,
    iapId: idOf(nameOf(offer)),
    passReward: rewardsOf(offer),
    price: offer.cents,
    vipPoint: pointsOf(offer),
  })),
};

/** Who plays gains experience, rises from level to level, and gets something for each. */
export const experience: Area = {
  items: Object.fromEntries(OFFERS.map((offer) => [nameOf(offer), toItem(offer)])),
  handEnds({ players, wire }, userIds, { winner, roundId }) {
    for (const userId of userIds) {
      const before = players.get(userId);
      const exp = userId === winner ? WON_HAND : EACH_HAND;
      const { level, experience } = gain(before, exp);
      players.change(userId, { level, experience });
      const user = wire.users.get(String(userId));
      if (!user) continue;
      const expbar = { exp1: experience, exp2: experienceFor(level), level };
      tell(user, 'rummyfinish', { exp, expbar, roundId });
      if (level > before.level) tell(user, 'updatebonus', { i: 0 });
    }
  },
  answers: answers({
    /** The view counts up level by level, so it hears of them before the balance changes. */
    claimlevelup(caller) {
      const { user, players, player } = caller;
      const levels = giveGifts(caller);
      const { coins } = players.get(player.userId);
      tell(user, 'claimlevelup', { levels, final: coins });
      user.setVariables({ cp: coins });
      return undefined;
    },
    getLevelPromotionInfo: () => offers,
  }),
};

import { REWARD } from '#data/rewards';
import { PARK_GIFT_COINS, getBoxPrice, tentCoins } from '#rules/events/joyPark';
import type { MessageData } from '../../messages';
import { defineHandlers, type ServerFeature, type RequestContext } from '../ServerFeature';
import { pickRandom, randomBetween } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './createProgress';

const FIRST_BONUS = 30;
const BOXES_PER_TENT = 10;

const progress = createProgress(
  'joyPark',
  {
    coins: 0,
    tent: 1,
    opened: [] as readonly number[],
    hasBonus: false,
    hasGift: false,
  },
  'coins',
);

const drawPrize = (): Reward =>
  randomBetween(1, 3) < 3
    ? { key: REWARD.COINS, value: 500 * randomBetween(2, 10) }
    : { key: pickRandom([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]), value: 1 };

function openBox(context: RequestContext, pos: number): MessageData<'unlockJoyParkActPos'> {
  const own = progress.requireCurrent(context);
  const price = getBoxPrice(own.tent);
  const isThere = pos >= 1 && pos <= BOXES_PER_TENT && !own.opened.includes(pos);
  if (!isThere || own.coins < price) return { pos, claim: false };

  const prize = drawPrize();
  const opened = [...own.opened, pos];
  const isPass = opened.length === BOXES_PER_TENT;
  const passReward = isPass ? tentCoins[own.tent - 1]! : 0;
  const goods = toGoods(context.player, [prize, { key: REWARD.COINS, value: passReward }]);
  // There is no tent after the last one, so all its boxes stay open.
  const next = isPass && own.tent < tentCoins.length ? { tent: own.tent + 1, opened: [] } : { opened };
  const what = `tent ${own.tent}, box ${pos}`;
  progress.saveWithLedger(context, what, { ...own, ...next, coins: own.coins - price }, goods);
  return { pos, claim: true, rewardId: prize.key, rewardNum: prize.value, isPass, passReward };
}

/** The amusement park event: won games bring park coins, which pay for the gift boxes in its tents. */
export const joyPark: ServerFeature = {
  getGains(context, player, isWinner) {
    const own = progress.find(context, player);
    if (!own || !isWinner) return {};
    const joyParkCoinCount = randomBetween(15, 35);
    progress.change(context, player, { ...own, coins: own.coins + joyParkCoinCount });
    return { joyParkCoinCount };
  },
  handlers: defineHandlers({
    getJoyParkAct(context) {
      const own = progress.last(context, context.player);
      return {
        endTime: progress.getEnd(context),
        joyCoinCount: own.coins,
        curSceneId: own.tent,
        claimBoxGift: own.hasGift,
        claimPosList: own.opened,
        claimInitReward: own.hasBonus,
        boxCount: BOXES_PER_TENT,
      };
    },
    unlockJoyParkActPos: (context, { i }) => openBox(context, i ?? 0),
    claimInitJoyParkActReward(context) {
      const own = progress.requireCurrent(context);
      const next = { ...own, coins: own.coins + FIRST_BONUS, hasBonus: true };
      return { joyCoinCount: progress.saveWithLedger(context, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimJoyParkActActBoxGift(context) {
      const own = progress.requireCurrent(context);
      const isDue = own.tent === tentCoins.length && own.opened.length === BOXES_PER_TENT && !own.hasGift;
      if (isDue)
        progress.saveWithLedger(context, 'final gift', { ...own, hasGift: true }, { coins: PARK_GIFT_COINS });
      return { claimBoxGift: isDue };
    },
  }),
};

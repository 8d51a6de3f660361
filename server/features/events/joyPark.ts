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
  const state = progress.requireCurrent(context);
  const price = getBoxPrice(state.tent);
  const canOpen = pos >= 1 && pos <= BOXES_PER_TENT && !state.opened.includes(pos);
  if (!canOpen || state.coins < price) return { pos, claim: false };

  const prize = drawPrize();
  const opened = [...state.opened, pos];
  const isPass = opened.length === BOXES_PER_TENT;
  const passReward = isPass ? tentCoins[state.tent - 1]! : 0;
  const goods = toGoods(context.player, [prize, { key: REWARD.COINS, value: passReward }]);
  // There is no tent after the last one, so its boxes stay open.
  const next = isPass && state.tent < tentCoins.length ? { tent: state.tent + 1, opened: [] } : { opened };
  const change = `tent ${state.tent}, box ${pos}`;
  progress.saveWithLedger(context, change, { ...state, ...next, coins: state.coins - price }, goods);
  return { pos, claim: true, rewardId: prize.key, rewardNum: prize.value, isPass, passReward };
}

/** The amusement park event: players earn park coins by winning games and spend them on gift boxes in the tents. */
export const joyPark: ServerFeature = {
  getGains(context, player, isWinner) {
    const state = progress.find(context, player);
    if (!state || !isWinner) return {};
    const joyParkCoinCount = randomBetween(15, 35);
    progress.change(context, player, { ...state, coins: state.coins + joyParkCoinCount });
    return { joyParkCoinCount };
  },
  handlers: defineHandlers({
    getJoyParkAct(context) {
      const state = progress.getLatest(context, context.player);
      return {
        endTime: progress.getEnd(context),
        joyCoinCount: state.coins,
        curSceneId: state.tent,
        claimBoxGift: state.hasGift,
        claimPosList: state.opened,
        claimInitReward: state.hasBonus,
        boxCount: BOXES_PER_TENT,
      };
    },
    unlockJoyParkActPos: (context, { i }) => openBox(context, i ?? 0),
    claimInitJoyParkActReward(context) {
      const state = progress.requireCurrent(context);
      const next = { ...state, coins: state.coins + FIRST_BONUS, hasBonus: true };
      return { joyCoinCount: progress.saveWithLedger(context, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimJoyParkActActBoxGift(context) {
      const state = progress.requireCurrent(context);
      const isDue =
        state.tent === tentCoins.length && state.opened.length === BOXES_PER_TENT && !state.hasGift;
      if (isDue)
        progress.saveWithLedger(
          context,
          'final gift',
          { ...state, hasGift: true },
          { coins: PARK_GIFT_COINS },
        );
      return { claimBoxGift: isDue };
    },
  }),
};

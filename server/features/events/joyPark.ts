import { REWARD } from '#data/rewards';
import { PARK_GIFT_COINS, getBoxPrice, tentCoins } from '#rules/events/joyPark';
import type { MessageData } from '../../messages';
import { defineHandlers, type ServerFeature, type RequestContext } from '../ServerFeature';
import { pickRandom, randomBetween } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './createProgress';

const WELCOME_COINS = 30;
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

const pickPrize = (): Reward =>
  randomBetween(1, 3) < 3
    ? { key: REWARD.COINS, value: 500 * randomBetween(2, 10) }
    : { key: pickRandom([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]), value: 1 };

function openBox(context: RequestContext, boxNumber: number): MessageData<'unlockJoyParkActPos'> {
  const state = progress.requireCurrent(context);
  const price = getBoxPrice(state.tent);
  const canOpen = boxNumber >= 1 && boxNumber <= BOXES_PER_TENT && !state.opened.includes(boxNumber);
  if (!canOpen || state.coins < price) return { pos: boxNumber, claim: false };

  const prize = pickPrize();
  const openedBoxes = [...state.opened, boxNumber];
  const isTentFinished = openedBoxes.length === BOXES_PER_TENT;
  const tentCoinReward = isTentFinished ? tentCoins[state.tent - 1]! : 0;
  const goods = toGoods(context.player, [prize, { key: REWARD.COINS, value: tentCoinReward }]);
  // There is no tent after the last one, so its boxes stay open.
  const newTentState =
    isTentFinished && state.tent < tentCoins.length
      ? { tent: state.tent + 1, opened: [] }
      : { opened: openedBoxes };
  const change = `tent ${state.tent}, box ${boxNumber}`;
  progress.saveWithGoods(context, change, { ...state, ...newTentState, coins: state.coins - price }, goods);
  return {
    pos: boxNumber,
    claim: true,
    rewardId: prize.key,
    rewardNum: prize.value,
    isPass: isTentFinished,
    passReward: tentCoinReward,
  };
}

/** The amusement park event: players earn park coins by winning games and spend them on gift boxes in the tents. */
export const joyPark: ServerFeature = {
  getGains(context, player, isWinner) {
    const state = progress.findCurrent(context, player);
    if (!state || !isWinner) return {};
    const wonCoins = randomBetween(15, 35);
    progress.save(context, player, { ...state, coins: state.coins + wonCoins });
    return { joyParkCoinCount: wonCoins };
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
      const newState = { ...state, coins: state.coins + WELCOME_COINS, hasBonus: true };
      return { joyCoinCount: progress.saveWithGoods(context, 'first bonus', newState) ? WELCOME_COINS : 0 };
    },
    claimJoyParkActActBoxGift(context) {
      const state = progress.requireCurrent(context);
      const isDue =
        state.tent === tentCoins.length && state.opened.length === BOXES_PER_TENT && !state.hasGift;
      if (isDue)
        progress.saveWithGoods(
          context,
          'final gift',
          { ...state, hasGift: true },
          { coins: PARK_GIFT_COINS },
        );
      return { claimBoxGift: isDue };
    },
  }),
};

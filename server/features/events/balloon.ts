import { REWARD } from '#data/rewards';
import { hasChest, STEPS_PER_LAP } from '#rules/events/balloon';
import { defineHandlers, type ServerFeature } from '../ServerFeature';
import { randomBetween } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './createProgress';

const WELCOME_STEPS = 10;
const MILES_PER_STEP = 10;
/** Value at which the meter is full. The balloon can then fly `STEPS_PER_FULL_METER` more steps. */
const FULL_METER = 100;
const STEPS_PER_FULL_METER = 5;
const CHEST_REWARDS: readonly Reward[] = [
  { key: REWARD.COINS, value: 5000 },
  { key: REWARD.AUTO_SORT, value: 1 },
];

/** Coins by step number. */
type Coins = Readonly<Record<number, number>>;
const NOT_DRAWN: Coins = {};

const progress = createProgress(
  'balloon',
  {
    /** Number of steps that the balloon can still fly. */
    units: 0,
    step: 0,
    /** Coins at the steps ahead. The amounts are drawn only once, so they are still the same after the next login. */
    coins: NOT_DRAWN,
    won: 0,
    /** Value of the meter, which rises with each win. */
    rate: 0,
    hasBonus: false,
    isChestDue: false,
  },
  'units',
);

const getStepRewards = (coinsByStep: Coins, step: number): readonly Reward[] =>
  hasChest(step) ? CHEST_REWARDS : [{ key: REWARD.COINS, value: coinsByStep[step] ?? 0 }];

/** The balloon event: winning games fills a meter, and each full meter lets the balloon fly on to more prizes. */
export const balloon: ServerFeature = {
  getGains(context, player, isWinner) {
    const state = progress.findCurrent(context, player);
    if (!state || !isWinner) return {};
    const meterValue = state.rate + randomBetween(30, 60);
    const isFull = meterValue >= FULL_METER;
    const stepsLeft = state.units + (isFull ? STEPS_PER_FULL_METER : 0);
    progress.save(context, player, { ...state, rate: meterValue % FULL_METER, units: stepsLeft });
    return {
      hotAirDropRate: meterValue % FULL_METER,
      ...(isFull && { hotAirMileageCount: STEPS_PER_FULL_METER }),
    };
  },
  handlers: defineHandlers({
    getHotAirBallAct(context) {
      const state = progress.getLatest(context, context.player);
      return {
        endTime: progress.getEnd(context),
        mileageCount: state.units,
        step: state.step,
        hasStepBox: state.isChestDue,
        mileageMul: MILES_PER_STEP,
        claimInitReward: state.hasBonus,
        actTotalGold: state.won,
        dropRate: state.rate,
        firstScenePosMsg: [],
        commonScenePosMsg: [],
      };
    },
    /** Returns the prizes ahead without paying them. Each prize is paid when the balloon reaches its step. */
    hotAirBallActFly(context) {
      const state = progress.requireCurrent(context);
      const finalStep = state.step + state.units;
      const steps = Array.from({ length: state.units }, (_, index) => state.step + 1 + index);
      const coins = Object.fromEntries(
        steps.map((step) => [step, state.coins[step] ?? 100 * randomBetween(1, 5)] as const),
      );
      progress.saveWithGoods(context, `flight to ${finalStep}`, { ...state, coins });
      return {
        mileageCount: 0,
        flyStep: state.units,
        finalStep,
        hotAirBallFlyReward: steps
          .filter((step) => step % STEPS_PER_LAP)
          .map((pos) => ({ pos, flyReward: getStepRewards(coins, pos) })),
      };
    },
    hotAirBallActPosReward(context, { i }) {
      // The event may end during a flight.
      const state = progress.getLatest(context, context.player);
      const step = state.step + 1;
      if (!state.units || state.isChestDue || i !== step) return undefined;
      const isChestDue = step % STEPS_PER_LAP === 0;
      const rewards = isChestDue ? [] : getStepRewards(state.coins, step);
      const goods = toGoods(context.player, rewards);
      const won = state.won + (goods.coins ?? 0);
      progress.saveWithGoods(
        context,
        `step ${step}`,
        { ...state, step, units: state.units - 1, isChestDue, won },
        goods,
      );
      return undefined;
    },
    claimHotAirActStepBox(context) {
      const state = progress.requireCurrent(context);
      if (!state.isChestDue) return { claimBoxGift: false, boxReward: [] };
      const goods = toGoods(context.player, CHEST_REWARDS);
      const won = state.won + (goods.coins ?? 0);
      progress.saveWithGoods(context, `chest ${state.step}`, { ...state, isChestDue: false, won }, goods);
      return { claimBoxGift: true, boxReward: CHEST_REWARDS };
    },
    claimInitHotAirActMileage(context) {
      const state = progress.requireCurrent(context);
      const newState = { ...state, units: state.units + WELCOME_STEPS, hasBonus: true };
      return { mileageCount: progress.saveWithGoods(context, 'first bonus', newState) ? WELCOME_STEPS : 0 };
    },
  }),
};

import { REWARD } from '#data/rewards';
import { hasChest, STEPS_PER_LAP } from '#rules/events/balloon';
import { defineHandlers, type ServerFeature } from '../ServerFeature';
import { randomBetween } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './createProgress';

const FIRST_BONUS = 10;
const MILES_PER_STEP = 10;
/** Value at which the meter is full. The balloon can then fly `STEPS_PER_METER` more steps. */
const FULL_METER = 100;
const STEPS_PER_METER = 5;
const CHEST: readonly Reward[] = [
  { key: REWARD.COINS, value: 5000 },
  { key: REWARD.AUTO_SORT, value: 1 },
];

/** Coins by the number of the step. */
type Coins = Readonly<Record<number, number>>;
const NOT_DRAWN: Coins = {};

const progress = createProgress(
  'balloon',
  {
    /** Number of steps that the balloon can still fly. */
    units: 0,
    step: 0,
    /** Coins at the steps ahead. They are drawn only once, so the player finds the same amounts after a new login. */
    coins: NOT_DRAWN,
    won: 0,
    /** Value of the meter, which rises with each won game. */
    rate: 0,
    hasBonus: false,
    isChestDue: false,
  },
  'units',
);

const getStepRewards = (coins: Coins, step: number): readonly Reward[] =>
  hasChest(step) ? CHEST : [{ key: REWARD.COINS, value: coins[step] ?? 0 }];

/** The balloon event: won games fill a meter, and each full meter lets the balloon fly on to further prizes. */
export const balloon: ServerFeature = {
  getGains(context, player, isWinner) {
    const own = progress.find(context, player);
    if (!own || !isWinner) return {};
    const rate = own.rate + randomBetween(30, 60);
    const isFull = rate >= FULL_METER;
    const units = own.units + (isFull ? STEPS_PER_METER : 0);
    progress.change(context, player, { ...own, rate: rate % FULL_METER, units });
    return { hotAirDropRate: rate % FULL_METER, ...(isFull && { hotAirMileageCount: STEPS_PER_METER }) };
  },
  handlers: defineHandlers({
    getHotAirBallAct(context) {
      const own = progress.last(context, context.player);
      return {
        endTime: progress.getEnd(context),
        mileageCount: own.units,
        step: own.step,
        hasStepBox: own.isChestDue,
        mileageMul: MILES_PER_STEP,
        claimInitReward: own.hasBonus,
        actTotalGold: own.won,
        dropRate: own.rate,
        firstScenePosMsg: [],
        commonScenePosMsg: [],
      };
    },
    /** Only returns the prizes ahead. Each one is paid when the balloon has reached its step. */
    hotAirBallActFly(context) {
      const own = progress.requireCurrent(context);
      const finalStep = own.step + own.units;
      const steps = Array.from({ length: own.units }, (_, index) => own.step + 1 + index);
      const coins = Object.fromEntries(
        steps.map((step) => [step, own.coins[step] ?? 100 * randomBetween(1, 5)] as const),
      );
      progress.saveWithLedger(context, `flight to ${finalStep}`, { ...own, coins });
      return {
        mileageCount: 0,
        flyStep: own.units,
        finalStep,
        hotAirBallFlyReward: steps
          .filter((step) => step % STEPS_PER_LAP)
          .map((pos) => ({ pos, flyReward: getStepRewards(coins, pos) })),
      };
    },
    hotAirBallActPosReward(context, { i }) {
      const own = progress.find(context, context.player);
      const step = (own?.step ?? 0) + 1;
      if (!own?.units || own.isChestDue || i !== step) return undefined;
      const isChestDue = step % STEPS_PER_LAP === 0;
      const rewards = isChestDue ? [] : getStepRewards(own.coins, step);
      const goods = toGoods(context.player, rewards);
      const won = own.won + (goods.coins ?? 0);
      progress.saveWithLedger(
        context,
        `step ${step}`,
        { ...own, step, units: own.units - 1, isChestDue, won },
        goods,
      );
      return undefined;
    },
    claimHotAirActStepBox(context) {
      const own = progress.requireCurrent(context);
      if (!own.isChestDue) return { claimBoxGift: false, boxReward: [] };
      const goods = toGoods(context.player, CHEST);
      const won = own.won + (goods.coins ?? 0);
      progress.saveWithLedger(context, `chest ${own.step}`, { ...own, isChestDue: false, won }, goods);
      return { claimBoxGift: true, boxReward: CHEST };
    },
    claimInitHotAirActMileage(context) {
      const own = progress.requireCurrent(context);
      const next = { ...own, units: own.units + FIRST_BONUS, hasBonus: true };
      return { mileageCount: progress.saveWithLedger(context, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
  }),
};

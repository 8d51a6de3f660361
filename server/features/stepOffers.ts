import { productId } from '#data/GameData';
import { REWARD } from '#data/rewards';
import { addBonus } from '#data/addBonus';
import type { EventName } from '../calendar';
import { sendMessage } from '../messages';
import type { Player, StepsTaken } from '../players/types';
import { Refusal } from '../refusal';
import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';
import { saveGoods } from './saveGoods';
import type { ShopItem, ShopItems } from './shopItems';
import { toGoods, type Reward } from './rewards';

const { COINS, DIAMONDS, AUTO_SORT, PRIVATE, DISCARD_READER } = REWARD;

/**
 * One step of an offer. Its id is its position in the list, starting at 1. `points` are VIP points, by default one per
 * dollar.
 */
interface Step {
  readonly cents: number;
  readonly points?: number;
  readonly rewards: readonly (readonly [key: number, value: number])[];
}

const createFreeStep = (...rewards: Step['rewards']): Step => ({ cents: 0, rewards });

const GOLD_STEPS: readonly Step[] = [
  createFreeStep([COINS, 2000]),
  {
    cents: 199,
    rewards: [
      [COINS, 300_000],
      [DISCARD_READER, 1],
    ],
  },
  createFreeStep([DIAMONDS, 5]),
  {
    cents: 299,
    rewards: [
      [COINS, 500_000],
      [PRIVATE, 2],
    ],
  },
  createFreeStep([COINS, 5000]),
  {
    cents: 499,
    rewards: [
      [COINS, 900_000],
      [AUTO_SORT, 3],
    ],
  },
  createFreeStep([DIAMONDS, 10]),
  {
    cents: 999,
    rewards: [
      [COINS, 2_000_000],
      [DISCARD_READER, 3],
    ],
  },
  createFreeStep([COINS, 20_000]),
  {
    cents: 1999,
    rewards: [
      [COINS, 5_000_000],
      [AUTO_SORT, 7],
    ],
  },
];

const TREASURE_STEPS: readonly Step[] = [
  {
    cents: 299,
    points: 2,
    rewards: [
      [COINS, 600_000],
      [DISCARD_READER, 1],
    ],
  },
  {
    cents: 1299,
    points: 13,
    rewards: [
      [COINS, 3_000_000],
      [AUTO_SORT, 7],
    ],
  },
  {
    cents: 3999,
    points: 40,
    rewards: [
      [COINS, 10_000_000],
      [PRIVATE, 30],
    ],
  },
];

const BOOSTER_STEPS: readonly Step[] = [
  { cents: 299, points: 2, rewards: [[COINS, 300_000]] },
  { cents: 1299, points: 13, rewards: [[COINS, 1_500_000]] },
  { cents: 3999, points: 40, rewards: [[COINS, 6_000_000]] },
];
/** Extra coins in percent, by the number of booster packs that the player has already bought. */
const BOOSTER_BONUSES = [100, 150, 200, 250, 300];

/** Lowest player level at which the free steps of the gold offer can be claimed. */
const GOLD_LEVEL = 3;

type Offer = 'gold' | 'treasure' | 'booster';

const EVENT_BY_OFFER: Record<Offer, EventName> = {
  gold: 'goldPromotion',
  treasure: 'treasurePromotion',
  booster: 'booster',
};

const getStepRewards = ({ rewards }: Step): Reward[] => rewards.map(([key, value]) => ({ key, value }));
const getStepVipPoints = ({ cents, points = Math.round(cents / 100) }: Step) => points;
const getStepItemName = (offer: Offer, stepId: number) => `${offer}.step${stepId}`;
const getTakenSteps = ({ steps }: Player, offer: Offer) => steps[offer]?.taken ?? [];
const getNextStepId = (player: Player, offer: Offer) => getTakenSteps(player, offer).length + 1;

/** Returns the player's progress in all offers, with one more step of `offer` marked as taken. */
function markStepAsTaken(
  { steps }: Player,
  offer: Offer,
  stepId: number,
): { readonly steps: Player['steps'] } {
  const { run = 0, taken = [] }: Partial<StepsTaken> = steps[offer] ?? {};
  return { steps: { ...steps, [offer]: { run, taken: [...taken, stepId] } } };
}

const toStepMessage = (player: Player, offer: Offer, step: Step, stepId: number) => ({
  id: stepId,
  iapId: step.cents ? productId(player.platform, getStepItemName(offer, stepId)) : '',
  passReward: getStepRewards(step),
  price: step.cents,
  vipPoint: getStepVipPoints(step),
});
const toGoldStepMessage = (player: Player, step: Step, index: number) => ({
  ...toStepMessage(player, 'gold', step, index + 1),
  type: step.cents ? 1 : 0,
});

/**
 * Creates the shop item for one step of an offer whose steps are taken in order. If the offer has restarted since the
 * payment, the player gets the goods but skips no steps of the new run.
 */
const createSequentialItem = (offer: Offer, step: Step, stepId: number): Omit<ShopItem, 'notifyBuyer'> => ({
  vipPoints: getStepVipPoints(step),
  isOnSale: (player) => getNextStepId(player, offer) === stepId,
  getGoods(player) {
    const goods = toGoods(player, getStepRewards(step));
    const isNext = getNextStepId(player, offer) === stepId;
    return { ...goods, traits: { ...goods.traits, ...(isNext && markStepAsTaken(player, offer, stepId)) } };
  },
});

const createShopItems = (
  offer: Offer,
  steps: readonly Step[],
  createItem: (step: Step, stepId: number) => ShopItem,
): ShopItems =>
  Object.fromEntries(
    steps.flatMap((step, index) =>
      step.cents ? [[getStepItemName(offer, index + 1), createItem(step, index + 1)]] : [],
    ),
  );

/**
 * Resets the steps that the player took in an earlier run of the offer. Returns the end of the current run (0 while the
 * offer is closed) and the updated player.
 */
function resetOldSteps({ calendar, players, player }: RequestContext, offer: Offer) {
  const currentRun = calendar.getRun(EVENT_BY_OFFER[offer]);
  if (currentRun && player.steps[offer]?.run !== currentRun.start)
    players.changeTraits(player.userId, {
      steps: { ...player.steps, [offer]: { run: currentRun.start, taken: [] } },
    });
  return { end: currentRun?.end ?? 0, player: players.get(player.userId) };
}

/** Special offers with several steps, each of which can be taken once. */
export const stepOffers: ServerFeature = {
  items: {
    ...createShopItems('gold', GOLD_STEPS, (step, stepId) => ({
      ...createSequentialItem('gold', step, stepId),
      notifyBuyer: (user, player) =>
        sendMessage(user, 'orderAddPromotionPos', { i: getNextStepId(player, 'gold') }),
    })),
    ...createShopItems('treasure', TREASURE_STEPS, (step, stepId) => ({
      ...createSequentialItem('treasure', step, stepId),
      notifyBuyer: (user, player) =>
        sendMessage(user, 'orderAddTreasurePromotionPos', { i: getNextStepId(player, 'treasure') }),
    })),
    ...createShopItems('booster', BOOSTER_STEPS, (step, stepId) => ({
      vipPoints: getStepVipPoints(step),
      isOnSale: (player) => !getTakenSteps(player, 'booster').includes(stepId),
      getGoods(player) {
        const taken = getTakenSteps(player, 'booster');
        const coins = addBonus(step.rewards[0]![1], BOOSTER_BONUSES[taken.length]!);
        return taken.includes(stepId)
          ? { coins }
          : { coins, traits: markStepAsTaken(player, 'booster', stepId) };
      },
      // The message contains a single number: ten times the position of the next bonus in `BOOSTER_BONUSES`, plus the
      // number of the pack.
      notifyBuyer: (user, player) =>
        sendMessage(user, 'orderAddZaduPromotionPos', { i: 10 * getNextStepId(player, 'booster') + stepId }),
    })),
  },
  handlers: defineHandlers({
    getGoldPromotionAct(context) {
      const { end, player } = resetOldSteps(context, 'gold');
      return {
        endTime: end,
        curUnlockPos: getNextStepId(player, 'gold'),
        goldPromotionBoxInfoMsgList: GOLD_STEPS.map((step, index) => toGoldStepMessage(player, step, index)),
      };
    },
    claimGoldPromotion(context) {
      const { end, player } = resetOldSteps(context, 'gold');
      const { userId, level } = player;
      const stepId = getNextStepId(player, 'gold');
      const step = GOLD_STEPS[stepId - 1];
      if (!end) throw new Refusal(null, 'This offer is over.');
      if (!step || step.cents || level < GOLD_LEVEL) throw new Refusal(null, 'This step is not free.');
      const goods = toGoods(player, getStepRewards(step));
      const traits = { ...goods.traits, ...markStepAsTaken(player, 'gold', stepId) };
      saveGoods(context, `gold step ${stepId} of ${userId} until ${end}`, { ...goods, traits });
      return {
        goldPromotionBoxInfoMsg: toGoldStepMessage(player, step, stepId - 1),
        curUnlockPos: stepId + 1,
      };
    },
    getTreasurePromotionAct(context) {
      const { end, player } = resetOldSteps(context, 'treasure');
      return {
        endTime: end,
        curUnlockPos: getNextStepId(player, 'treasure'),
        promotionBoxInfoMsgList: TREASURE_STEPS.map((step, index) =>
          toStepMessage(player, 'treasure', step, index + 1),
        ),
      };
    },
    getZaduPromotionAct(context) {
      const { end, player } = resetOldSteps(context, 'booster');
      return {
        endTime: end,
        curRebatePos: getNextStepId(player, 'booster'),
        promotionBoxInfoMsgList: BOOSTER_STEPS.map((step, index) =>
          toStepMessage(player, 'booster', step, index + 1),
        ),
        rebateRateList: BOOSTER_BONUSES,
        buyGoodIdList: getTakenSteps(player, 'booster'),
      };
    },
  }),
};

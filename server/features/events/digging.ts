import { REWARD } from '#data/rewards';
import { GRAND_CHEST_COINS, getSite, SITES_PER_LEVEL, countSpots } from '#rules/events/digging';
import type { MessageData } from '../../messages';
import { defineHandlers, type ServerFeature, type RequestContext } from '../ServerFeature';
import { pickRandom, randomBetween } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './createProgress';

const FIRST_BONUS = 5;
/** Number of different pictures for the spots on a beach. */
const SPOT_PICTURES = 7;
/** Reward types for one, two and three spades. */
const SPADE_REWARDS = [21, 22, 23];

const progress = createProgress(
  'digging',
  {
    spades: 0,
    /** Number of the current dig site. The count continues from level to level. */
    scene: 1,
    dug: [] as readonly number[],
    /** Number of digs needed to find the key to the next site. 0 until the first dig at a site. */
    keyAt: 0,
    hasBonus: false,
    hasChest: false,
  },
  'spades',
);

function drawPrize(): Reward {
  const percent = 100 * Math.random();
  if (percent < 60) return { key: REWARD.COINS, value: 500 * randomBetween(1, 10) };
  if (percent < 70) return { key: REWARD.DIAMONDS, value: randomBetween(1, 5) };
  if (percent < 80)
    return { key: pickRandom([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]), value: 1 };
  const spades = randomBetween(1, SPADE_REWARDS.length);
  return { key: SPADE_REWARDS[spades - 1]!, value: spades };
}

function digSpot(context: RequestContext, pos: number): MessageData<'unlockDiggingPos'> {
  const state = progress.requireCurrent(context);
  const { site } = getSite(state.scene);
  const canDig = pos >= 1 && pos <= countSpots(site) && !state.dug.includes(pos);
  if (!canDig || !state.spades) return { pos, claim: false };

  const keyAt = state.keyAt || randomBetween(3, 8);
  const dug = [...state.dug, pos];
  const change = `scene ${state.scene}, spot ${pos}`;
  if (dug.length >= keyAt) {
    const next = { ...state, spades: state.spades - 1, scene: state.scene + 1, dug: [], keyAt: 0 };
    progress.saveWithLedger(context, change, next);
    return { pos, claim: true, getPassKey: true, rewardId: 0 };
  }
  const prize = drawPrize();
  const wonSpades = SPADE_REWARDS.includes(prize.key) ? prize.value : 0;
  const next = { ...state, spades: state.spades - 1 + wonSpades, dug, keyAt };
  progress.saveWithLedger(context, change, next, toGoods(context.player, [prize]));
  return { pos, claim: true, addSpadeCount: wonSpades, rewardId: prize.key, rewardNum: prize.value };
}

/**
 * The digging event: players earn spades by winning games, and use them to dig up spots on a beach until they find the
 * key to the next beach.
 */
export const digging: ServerFeature = {
  getGains(context, player, isWinner) {
    const state = progress.find(context, player);
    if (!state || !isWinner) return {};
    const diggingAddSpade = randomBetween(1, 3);
    progress.change(context, player, { ...state, spades: state.spades + diggingAddSpade });
    return { diggingAddSpade };
  },
  handlers: defineHandlers({
    getDiggingAct(context) {
      const { spades, scene, dug, hasBonus, hasChest } = progress.getLatest(context, context.player);
      const spots = Array.from({ length: countSpots(getSite(scene).site) }, (_, index) => index + 1);
      return {
        endTime: progress.getEnd(context),
        spadeCount: spades,
        curSceneId: scene,
        claimBoxGift: hasChest,
        claimInitReward: hasBonus,
        diggingInfo: spots.map((pos) => ({
          pos,
          showId: ((5 * pos + 3 * scene) % SPOT_PICTURES) + 1,
          claim: dug.includes(pos),
        })),
      };
    },
    unlockDiggingPos: (context, { i }) => digSpot(context, i ?? 0),
    claimInitDiggingReward(context) {
      const state = progress.requireCurrent(context);
      const next = { ...state, spades: state.spades + FIRST_BONUS, hasBonus: true };
      return { diggingCount: progress.saveWithLedger(context, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimDiggingActBoxGift(context) {
      const state = progress.requireCurrent(context);
      const isOpen = state.scene > SITES_PER_LEVEL && !state.hasChest;
      if (isOpen)
        progress.saveWithLedger(context, 'chest', { ...state, hasChest: true }, { coins: GRAND_CHEST_COINS });
      return { claimBoxGift: isOpen };
    },
  }),
};

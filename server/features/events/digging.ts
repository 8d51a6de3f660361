import { REWARD } from '#data/rewards';
import { GRAND_CHEST_COINS, splitSiteNumber, SITES_PER_LEVEL, countDigSpots } from '#rules/events/digging';
import type { MessageData } from '../../messages';
import { defineHandlers, type ServerFeature, type RequestContext } from '../ServerFeature';
import { pickRandom, randomBetween } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './createProgress';

const WELCOME_SPADES = 5;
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

function pickPrize(): Reward {
  const percent = 100 * Math.random();
  if (percent < 60) return { key: REWARD.COINS, value: 500 * randomBetween(1, 10) };
  if (percent < 70) return { key: REWARD.DIAMONDS, value: randomBetween(1, 5) };
  if (percent < 80)
    return { key: pickRandom([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]), value: 1 };
  const spades = randomBetween(1, SPADE_REWARDS.length);
  return { key: SPADE_REWARDS[spades - 1]!, value: spades };
}

function digSpot(context: RequestContext, spot: number): MessageData<'unlockDiggingPos'> {
  const state = progress.requireCurrent(context);
  const { site } = splitSiteNumber(state.scene);
  const canDig = spot >= 1 && spot <= countDigSpots(site) && !state.dug.includes(spot);
  if (!canDig || !state.spades) return { pos: spot, claim: false };

  const digsToFindKey = state.keyAt || randomBetween(3, 8);
  const dugSpots = [...state.dug, spot];
  const changeName = `scene ${state.scene}, spot ${spot}`;
  if (dugSpots.length >= digsToFindKey) {
    const newState = { ...state, spades: state.spades - 1, scene: state.scene + 1, dug: [], keyAt: 0 };
    progress.saveWithGoods(context, changeName, newState);
    return { pos: spot, claim: true, getPassKey: true, rewardId: 0 };
  }
  const prize = pickPrize();
  const wonSpades = SPADE_REWARDS.includes(prize.key) ? prize.value : 0;
  const newState = { ...state, spades: state.spades - 1 + wonSpades, dug: dugSpots, keyAt: digsToFindKey };
  progress.saveWithGoods(context, changeName, newState, toGoods(context.player, [prize]));
  return { pos: spot, claim: true, addSpadeCount: wonSpades, rewardId: prize.key, rewardNum: prize.value };
}

/**
 * The digging event: players earn spades by winning games, and use them to dig up spots on a beach until they find the
 * key to the next beach.
 */
export const digging: ServerFeature = {
  getGains(context, player, isWinner) {
    const state = progress.findCurrent(context, player);
    if (!state || !isWinner) return {};
    const wonSpades = randomBetween(1, 3);
    progress.save(context, player, { ...state, spades: state.spades + wonSpades });
    return { diggingAddSpade: wonSpades };
  },
  handlers: defineHandlers({
    getDiggingAct(context) {
      const { spades, scene, dug, hasBonus, hasChest } = progress.getLatest(context, context.player);
      const spots = Array.from(
        { length: countDigSpots(splitSiteNumber(scene).site) },
        (_, index) => index + 1,
      );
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
      const newState = { ...state, spades: state.spades + WELCOME_SPADES, hasBonus: true };
      return { diggingCount: progress.saveWithGoods(context, 'first bonus', newState) ? WELCOME_SPADES : 0 };
    },
    claimDiggingActBoxGift(context) {
      const state = progress.requireCurrent(context);
      const isOpen = state.scene > SITES_PER_LEVEL && !state.hasChest;
      if (isOpen)
        progress.saveWithGoods(context, 'chest', { ...state, hasChest: true }, { coins: GRAND_CHEST_COINS });
      return { claimBoxGift: isOpen };
    },
  }),
};

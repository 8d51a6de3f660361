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
    /** Number of the current dig site, which keeps counting up from level to level. */
    scene: 1,
    dug: [] as readonly number[],
    /** Number of digs that the player needs to find the key to the next site. It is 0 until the first dig at a site. */
    keyAt: 0,
    hasBonus: false,
    hasChest: false,
  },
  'spades',
);

function drawPrize(): Reward {
  const [coins, diamonds, spades] = [
    500 * randomBetween(1, 10),
    randomBetween(1, 5),
    randomBetween(1, SPADE_REWARDS.length),
  ];
  const item = pickRandom([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]);
  return pickRandom([
    ...Array.from({ length: 6 }, () => ({ key: REWARD.COINS, value: coins })),
    { key: REWARD.DIAMONDS, value: diamonds },
    { key: item, value: 1 },
    { key: SPADE_REWARDS[spades - 1]!, value: spades },
    { key: SPADE_REWARDS[spades - 1]!, value: spades },
  ]);
}

function digSpot(context: RequestContext, pos: number): MessageData<'unlockDiggingPos'> {
  const own = progress.requireCurrent(context);
  const { site } = getSite(own.scene);
  const isThere = pos >= 1 && pos <= countSpots(site) && !own.dug.includes(pos);
  if (!isThere || !own.spades) return { pos, claim: false };

  const keyAt = own.keyAt || randomBetween(3, 8);
  const dug = [...own.dug, pos];
  const what = `scene ${own.scene}, spot ${pos}`;
  if (dug.length >= keyAt) {
    const next = { ...own, spades: own.spades - 1, scene: own.scene + 1, dug: [], keyAt: 0 };
    progress.saveWithLedger(context, what, next);
    return { pos, claim: true, getPassKey: true, rewardId: 0 };
  }
  const prize = drawPrize();
  const won = SPADE_REWARDS.includes(prize.key) ? prize.value : 0;
  const next = { ...own, spades: own.spades - 1 + won, dug, keyAt };
  progress.saveWithLedger(context, what, next, toGoods(context.player, [prize]));
  return { pos, claim: true, addSpadeCount: won, rewardId: prize.key, rewardNum: prize.value };
}

/**
 * The digging event: won games bring spades. Each spade digs up one spot of a beach, until the player finds the key to
 * the next one.
 */
export const digging: ServerFeature = {
  getGains(context, player, isWinner) {
    const own = progress.find(context, player);
    if (!own || !isWinner) return {};
    const diggingAddSpade = randomBetween(1, 3);
    progress.change(context, player, { ...own, spades: own.spades + diggingAddSpade });
    return { diggingAddSpade };
  },
  handlers: defineHandlers({
    getDiggingAct(context) {
      const { spades, scene, dug, hasBonus, hasChest } = progress.last(context, context.player);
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
      const own = progress.requireCurrent(context);
      const next = { ...own, spades: own.spades + FIRST_BONUS, hasBonus: true };
      return { diggingCount: progress.saveWithLedger(context, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimDiggingActBoxGift(context) {
      const own = progress.requireCurrent(context);
      const isOpen = own.scene > SITES_PER_LEVEL && !own.hasChest;
      if (isOpen)
        progress.saveWithLedger(context, 'chest', { ...own, hasChest: true }, { coins: GRAND_CHEST_COINS });
      return { claimBoxGift: isOpen };
    },
  }),
};

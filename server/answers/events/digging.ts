import { REWARD } from '#data/rewards';
import { GRAND_CHEST, siteOf, SITES_OF_A_LEVEL, spotsOf } from '#rules/events/digging';
import type { Told } from '../../messages';
import { answers, type Area, type Caller } from '../answers';
import { pick, within } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './progress';

const FIRST_BONUS = 5;
/** What lies in the sand has so many looks. */
const LOOKS = 7;
/** Codes of one spade, two and three. */
const SPADES = [21, 22, 23];

const progress = createProgress(
  'digging',
  {
    spades: 0,
    /** Counts on from level to level. */
    scene: 1,
    dug: [] as readonly number[],
    /** The key comes with so many digs; drawn with the first one of each site. */
    keyAt: 0,
    hasBonus: false,
    hasChest: false,
  },
  'spades',
);

function drawPrize(): Reward {
  const [coins, diamonds, spades] = [500 * within(1, 10), within(1, 5), within(1, SPADES.length)];
  const item = pick([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]);
  return pick([
    ...Array.from({ length: 6 }, () => ({ key: REWARD.COINS, value: coins })),
    { key: REWARD.DIAMONDS, value: diamonds },
    { key: item, value: 1 },
    { key: SPADES[spades - 1]!, value: spades },
    { key: SPADES[spades - 1]!, value: spades },
  ]);
}

function dig(caller: Caller, pos: number): Told<'unlockDiggingPos'> {
  const own = progress.need(caller);
  const { site } = siteOf(own.scene);
  const isThere = pos >= 1 && pos <= spotsOf(site) && !own.dug.includes(pos);
  if (!isThere || !own.spades) return { pos, claim: false };

  const keyAt = own.keyAt || within(3, 8);
  const dug = [...own.dug, pos];
  const what = `scene ${own.scene}, spot ${pos}`;
  if (dug.length >= keyAt) {
    const next = { ...own, spades: own.spades - 1, scene: own.scene + 1, dug: [], keyAt: 0 };
    progress.book(caller, what, next);
    return { pos, claim: true, getPassKey: true, rewardId: 0 };
  }
  const prize = drawPrize();
  const won = SPADES.includes(prize.key) ? prize.value : 0;
  const next = { ...own, spades: own.spades - 1 + won, dug, keyAt };
  progress.book(caller, what, next, toGoods(caller.player, [prize]));
  return { pos, claim: true, addSpadeCount: won, rewardId: prize.key, rewardNum: prize.value };
}

/** Won games bring spades, and each digs one spot of a beach for treasures, until the key to the next one is found. */
export const digging: Area = {
  gains(house, player, isWinner) {
    const own = progress.find(house, player);
    if (!own || !isWinner) return {};
    const diggingAddSpade = within(1, 3);
    progress.change(house, player, { ...own, spades: own.spades + diggingAddSpade });
    return { diggingAddSpade };
  },
  answers: answers({
    getDiggingAct(caller) {
      const { spades, scene, dug, hasBonus, hasChest } = progress.last(caller, caller.player);
      const spots = Array.from({ length: spotsOf(siteOf(scene).site) }, (_, index) => index + 1);
      return {
        endTime: progress.endOf(caller),
        spadeCount: spades,
        curSceneId: scene,
        claimBoxGift: hasChest,
        claimInitReward: hasBonus,
        diggingInfo: spots.map((pos) => ({
          pos,
          showId: ((5 * pos + 3 * scene) % LOOKS) + 1,
          claim: dug.includes(pos),
        })),
      };
    },
    unlockDiggingPos: (caller, { i }) => dig(caller, i ?? 0),
    claimInitDiggingReward(caller) {
      const own = progress.need(caller);
      const next = { ...own, spades: own.spades + FIRST_BONUS, hasBonus: true };
      return { diggingCount: progress.book(caller, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimDiggingActBoxGift(caller) {
      const own = progress.need(caller);
      const isOpen = own.scene > SITES_OF_A_LEVEL && !own.hasChest;
      if (isOpen) progress.book(caller, 'chest', { ...own, hasChest: true }, { coins: GRAND_CHEST });
      return { claimBoxGift: isOpen };
    },
  }),
};

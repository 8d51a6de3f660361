import { VIP_GIFTS } from '#data/gifts';
import { getSuitItemIds } from '#rules/features/suits';
import type { Player } from '../players/types';
import type { ServerFeature } from './ServerFeature';

/**
 * VIP levels with their benefits and the points that they require. `buying` and `onlinebonus` are extra coins in
 * percent, `wheels` is the highest multiplier of the lucky wheel, and `giftcount` is the number of letters with coins
 * from friends that can be claimed per day.
 */
const VIP_LEVELS = [
  { point: 0, buying: 0, onlinebonus: 0, wheels: 1, giftcount: 10, suit: 0 },
  { point: 30, buying: 5, onlinebonus: 10, wheels: 2, giftcount: 15, suit: 0 },
  { point: 150, buying: 10, onlinebonus: 20, wheels: 3, giftcount: 20, suit: 0 },
  { point: 500, buying: 15, onlinebonus: 30, wheels: 4, giftcount: 30, suit: 0 },
  { point: 1500, buying: 20, onlinebonus: 50, wheels: 5, giftcount: 40, suit: 11 },
  { point: 5000, buying: 25, onlinebonus: 80, wheels: 6, giftcount: 50, suit: 12 },
  { point: 15_000, buying: 30, onlinebonus: 100, wheels: 8, giftcount: 60, suit: 13 },
];

export const findVipLevel = (points: number) => VIP_LEVELS.findLastIndex(({ point }) => points >= point);

export const getVipBenefits = ({ vip }: Pick<Player, 'vip'>) => VIP_LEVELS[vip]!;

/**
 * Returns how many points the player has above the minimum for their VIP level, and the difference between that minimum
 * and the one for the next level. The difference is 0 on the highest level.
 */
export function getVipProgress({ vip: vipLevel, vipPoints }: Player) {
  const { point: requiredPoints } = VIP_LEVELS[vipLevel]!;
  const nextLevel = VIP_LEVELS[vipLevel + 1];
  return {
    vip1: Math.max(0, vipPoints - requiredPoints),
    vip2: nextLevel ? nextLevel.point - requiredPoints : 0,
  };
}

export const vip: ServerFeature = {
  lists: {
    vipconfig: () => ({
      levels: VIP_LEVELS.map(({ suit, ...row }, level) => {
        const [scene = 0, cardback = 0, gineffct = 0] = suit ? getSuitItemIds(suit) : [];
        return {
          level,
          paid: row.point,
          ...row,
          gift1: VIP_GIFTS[level - 1] ?? 0,
          scene,
          cardback,
          gineffct,
        };
      }),
    }),
  },
};

import { TIMED_ITEM, type Reward } from '#core/rewards/showReward';
import { GameUtils } from '#framework/util/GameUtils';
import type { ZaduPromotionBoxInfoMsg } from '#network/protocol/generated/messages';

/** One step of an offer, or one of its packs. */
export type Step = ZaduPromotionBoxInfoMsg;

/** What a step can bring, by the server's numbers. */
export const COINS = 1;
export const DIAMONDS = 2;
const ITEMS: Partial<Record<number, number>> = {
  3: TIMED_ITEM.AUTO_SORT,
  4: TIMED_ITEM.PRIVATE,
  8: TIMED_ITEM.DISCARD_READER,
};

/** Up to here amounts are written in full. */
export const IN_FULL = 1_000_000_000;

export const inDays = (days: number) => `${days}d`;
export const inHours = (days: number) => `${24 * days}h`;

interface Spelling {
  readonly boundary?: number;
  readonly time: (days: number) => string;
  /** On top of the coins, in per cent. */
  readonly bonus?: number;
}

export const boosted = (coins: number, bonus: number) => Math.round((coins * (100 + bonus)) / 100);

export function toRewards({ passReward }: Step, { boundary, time, bonus = 0 }: Spelling): Reward[] {
  return Object.values(passReward).flatMap(({ key, value }): Reward | [] => {
    const amount = value ?? 0;
    if (key === COINS)
      return { kind: 'coins', text: GameUtils.formatNumberWithRules(boosted(amount, bonus), boundary) };
    if (key === DIAMONDS) return { kind: 'diamonds', text: String(amount) };
    const item = ITEMS[key ?? 0];
    return item === undefined ? [] : { kind: 'time', text: time(amount), item };
  });
}

/** In cents, as the server has it. */
export const priceOf = (cents: number | null) => `$${((cents ?? 0) / 100).toFixed(2)}`;

import { toPrize } from '#core/rewards/prizes';
import { REWARD } from '#data/rewards';
import type { S2C_Reward } from '#network/protocol/generated/messages';

const REWARDS_IN_DAYS: readonly number[] = [REWARD.AUTO_SORT, REWARD.PRIVATE];
const CURRENCIES: readonly number[] = [REWARD.COINS, REWARD.DIAMONDS];

/** Returns the picture and a short text for a reward of a quest, for example "2d" for a feature that lasts two days. */
export function questPrize({ type, count }: S2C_Reward) {
  const text = REWARDS_IN_DAYS.includes(type)
    ? `${count}d`
    : CURRENCIES.includes(type)
      ? String(count)
      : undefined;
  return toPrize(type, count, text);
}

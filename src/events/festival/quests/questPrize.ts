import { toPrize } from '#core/rewards/prizes';
import { REWARD } from '#data/rewards';
import type { S2C_Reward } from '#network/protocol/generated/messages';

const IN_DAYS: readonly number[] = [REWARD.AUTO_SORT, REWARD.PRIVATE];

/** How something that a quest pays looks and reads, where there is little room. */
export const questPrize = ({ type, count }: S2C_Reward) =>
  toPrize(type, count, IN_DAYS.includes(type) ? `${count}d` : undefined);

import { GameUtils } from '#framework/util/GameUtils';

/** Up to here coins show with all their digits. */
const BOUNDARY = 10_000_000;
const MEDALS = 3;

export const spellCoins = (coins: number) => GameUtils.formatNumberWithRules(coins, BOUNDARY);

/** The picture of the medal that a rank wins. 0 is no rank. */
export const medalOf = (rank: number) => (rank > 0 && rank <= MEDALS ? `ranks/medal-${rank}` : null);

import { GameUtils } from '#framework/util/GameUtils';

/** Amounts of coins below this limit are written with all digits. */
const BOUNDARY = 10_000_000;
const MEDALS = 3;

export const spellCoins = (coins: number) => GameUtils.formatNumberWithRules(coins, BOUNDARY);

/**
 * Returns the picture of the medal for a rank, or null if the rank has no medal. 0 means that the player has no rank.
 */
export const medalOf = (rank: number) => (rank > 0 && rank <= MEDALS ? `ranks/medal-${rank}` : null);

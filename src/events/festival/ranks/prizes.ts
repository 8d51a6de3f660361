import { GameUtils } from '#framework/util/GameUtils';

/** Smaller coin amounts are displayed with all digits. */
const MIN_ABBREVIATED_COINS = 10_000_000;
const MEDAL_COUNT = 3;

export const formatCoins = (coins: number) => GameUtils.formatNumberWithRules(coins, MIN_ABBREVIATED_COINS);

/**
 * Returns the picture of the medal for a rank, or null if the rank has no medal. 0 means that the player has no rank.
 */
export const getMedalPicture = (rank: number) =>
  rank > 0 && rank <= MEDAL_COUNT ? `ranks/medal-${rank}` : null;

const LOWEST_STAKE = 500;
const HIGHEST_STAKE = 1_000_000;

/** Returns an amount between `min` and `max` that grows logarithmically with a game's stake. */
export function scaleByStake(stake: number, min: number, max: number) {
  const share = Math.log(stake / LOWEST_STAKE) / Math.log(HIGHEST_STAKE / LOWEST_STAKE);
  return Math.round(min + (max - min) * Math.min(Math.max(share, 0), 1));
}

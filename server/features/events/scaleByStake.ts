const LOWEST_STAKE = 500;
const HIGHEST_STAKE = 1_000_000;

/** Returns an amount between `least` and `most` that grows with the stake of a game, on a logarithmic scale. */
export function scaleByStake(stake: number, least: number, most: number) {
  const share = Math.log(stake / LOWEST_STAKE) / Math.log(HIGHEST_STAKE / LOWEST_STAKE);
  return Math.round(least + (most - least) * Math.min(Math.max(share, 0), 1));
}

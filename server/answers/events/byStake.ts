const LOWEST_STAKE = 500;
const HIGHEST_STAKE = 1_000_000;

/** What a game brings: the more, the more is played for. */
export function byStake(stake: number, least: number, most: number) {
  const height = Math.log(stake / LOWEST_STAKE) / Math.log(HIGHEST_STAKE / LOWEST_STAKE);
  return Math.round(least + (most - least) * Math.min(Math.max(height, 0), 1));
}

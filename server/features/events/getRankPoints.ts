import { scaleByStake } from './scaleByStake';

/** Number of wins per day that earn five times as many points as later wins. */
const BOOSTED_WINS_PER_DAY = 3;

/**
 * Returns the points that a player gets for a game in the ranking event. `earlierWinsOfDay` is the number of games that
 * they have already won on the same day.
 */
export function getRankPoints(stake: number, isWinner: boolean, earlierWinsOfDay: number) {
  const points = scaleByStake(stake, 10, 100);
  if (!isWinner) return points;
  return points * 2 * (earlierWinsOfDay < BOOSTED_WINS_PER_DAY ? 5 : 1);
}

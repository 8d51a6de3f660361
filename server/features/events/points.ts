import { scaleByStake } from './byStake';

/** The first wins of each day count most. */
const BEST_WINS = 3;

/** What a game counts in the rank event. */
export function getRankPoints(stake: number, isWinner: boolean, winsOfDay: number) {
  const points = scaleByStake(stake, 10, 100);
  if (!isWinner) return points;
  return points * 2 * (winsOfDay < BEST_WINS ? 5 : 1);
}

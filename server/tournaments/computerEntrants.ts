import { createRandomGenerator } from '#art/random';
import { COMPUTER_PLAYER_NAMES } from '../computerPlayers/names';
import { getFirstAvatar } from '../players/firstAvatar';
import { updateProgress, START_PROGRESS } from './rules';

/** Computer players that take part in tournaments. Their ids are far below those of other players. */
export const computerEntrants = COMPUTER_PLAYER_NAMES.map((name, index) => ({
  userId: index + 1,
  name,
  icon: getFirstAvatar(index),
}));

/** Number of computer players in each tournament. */
const ENTRANTS_PER_TOURNAMENT = 20;

/** How long a computer player takes to find an opponent and play a game, as a fraction of the tournament. */
const SHORTEST_GAME = 0.04;
const LONGEST_GAME = 0.18;
/** When the last computer player joins, as a fraction of the tournament. Most join near the beginning. */
const LATEST_JOIN_TIME = 0.15;
const FEWEST_POINTS = 4;
const MOST_POINTS = 50;

/**
 * Returns the computer players' scores at a given point in a tournament. `finishedShare` is the elapsed fraction, from
 * 0 to 1. The scores are random, but always the same for the same tournament.
 */
export function getComputerScores(tournamentId: number, finishedShare: number) {
  const random = createRandomGenerator(tournamentId * 104_729);
  const randomBetween = (least: number, most: number) => least + random() * (most - least);
  return Array.from({ length: ENTRANTS_PER_TOURNAMENT }, (_, index) => {
    const { userId } =
      computerEntrants[(tournamentId * ENTRANTS_PER_TOURNAMENT + index) % computerEntrants.length]!;
    const winChance = randomBetween(0.35, 0.65);
    let score = 0;
    let progress = START_PROGRESS;
    let time = LATEST_JOIN_TIME * random() ** 2;
    while (progress.hearts) {
      time += randomBetween(SHORTEST_GAME, LONGEST_GAME);
      if (time > 1) break;
      const points = Math.floor(randomBetween(FEWEST_POINTS, MOST_POINTS));
      progress = updateProgress(progress, random() < winChance ? points : 0);
      if (time <= finishedShare) score = progress.score;
    }
    return { userId, score };
  });
}

import { createRandomGenerator } from '#art/random';
import { COMPUTER_PLAYER_NAMES } from '../../computerPlayers/names';
import { getFirstAvatar } from '../../players/firstAvatar';
import { getRankPoints } from './getRankPoints';

/** Added to each name in `COMPUTER_PLAYER_NAMES`, so there are enough different names. */
const INITIALS = ['', ' B.', ' K.', ' M.', ' S.'];
/** Typical stakes. Each computer player is assigned one of them at random. */
const STAKES = [1000, 1000, 5000, 10_000, 50_000, 250_000];
/** Approximate maximum number of games per day. Most computer players play far fewer. */
const MAX_GAMES_PER_DAY = 14;

/**
 * Computer players who fill up the ranking event if there are too few real players. Their user ids are lower than those
 * of real players.
 */
export const rankingComputerPlayers = INITIALS.flatMap((initial) =>
  COMPUTER_PLAYER_NAMES.map((name) => name + initial),
).map((name, index) => ({ userId: index + 1, name, faceId: String(getFirstAvatar(index)) }));

/**
 * Returns the scores of all computer players in a run of the event, which lasts `days` days. `finishedShare` is the
 * fraction of the run that is over, from 0 to 1. The scores are random, but always the same for the same arguments.
 */
export function getComputerScores(runStart: number, days: number, finishedShare: number) {
  const random = createRandomGenerator(runStart);
  return rankingComputerPlayers.map(({ userId }) => {
    const stake = STAKES[Math.floor(random() * STAKES.length)]!;
    const winChance = 0.35 + 0.3 * random();
    const gamesPerDay = 1 + MAX_GAMES_PER_DAY * random() ** 3;
    let score = 0;
    for (let day = 0; day < days; day++) {
      let winsOfDay = 0;
      // Time of the next game, as a fraction of the day from 0 to 1.
      let timeOfDay = random() / gamesPerDay;
      while (timeOfDay < 1) {
        const isWinner = random() < winChance;
        // Also draw a stake for future games. Otherwise, the other players' random numbers would change over time.
        const stakeOfGame = stake * 4 ** (random() - 0.5);
        const isFinished = (day + timeOfDay) / days <= finishedShare;
        if (isFinished) score += getRankPoints(stakeOfGame, isWinner, winsOfDay);
        if (isWinner) winsOfDay += 1;
        timeOfDay += (0.5 + random()) / gamesPerDay;
      }
    }
    return { userId, score };
  });
}

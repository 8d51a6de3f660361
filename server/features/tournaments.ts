import { ENTRY_FEE, START_HEARTS } from '#rules/features/tournament';
import { sendMessage, type MessageData } from '../messages';
import { Refusal } from '../refusal';
import { computerEntrants } from '../tournaments/computerEntrants';
import { PRIZE_SHARES } from '../tournaments/rules';
import type { Standing } from '../tournaments/Tournaments';
import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';

/** Maximum number of players in a tournament's ranking. */
const MAX_RANKS = 100;
const WINNER_COUNT = 3;

const computerEntrantsById = new Map(computerEntrants.map((entrant) => [entrant.userId, entrant]));

function toRankedUser({ players }: RequestContext, { userId, score }: Standing) {
  const computerEntrant = computerEntrantsById.get(userId);
  if (computerEntrant)
    return {
      id: userId,
      name: computerEntrant.name,
      icon: String(computerEntrant.icon),
      facebookID: '',
      score,
    };
  // The player may have deleted their account.
  if (!players.has(userId)) return { id: userId, name: `Guest${userId}`, icon: '1', facebookID: '', score };
  const { name, icon, socialId, vip } = players.get(userId);
  return { id: userId, name, icon: String(icon), facebookID: socialId, vip, score };
}

/** Returns the ranking and the prize pool of a tournament. Throws a `Refusal` if the tournament has not begun. */
function requireStandings({ tournaments }: RequestContext, tournamentId: number) {
  const { id: scheduledId, isRunning } = tournaments.schedule;
  if (tournamentId < 1 || tournamentId > scheduledId || (tournamentId === scheduledId && !isRunning))
    throw new Refusal(null, "We couldn't find this tournament.");
  return tournaments.getStandings(tournamentId);
}

function toTournamentMessage({ tournaments, player: { userId } }: RequestContext): MessageData<'gintour'> {
  const { id, isRunning, secondsLeft, settlingSeconds } = tournaments.schedule;
  const entry = tournaments.getEntry(userId);
  const entryToShow = tournaments.findEntryToShow(userId);
  const { lastEndedId, freeEntrySecondsLeft } = tournaments;
  return {
    remiantime: secondsLeft,
    fee: ENTRY_FEE,
    ingame: isRunning,
    joingame: entry !== null,
    wins: entry?.wins ?? 0,
    score: entry?.score ?? 0,
    heart: entry?.hearts ?? START_HEARTS,
    tourid: id,
    ...(entryToShow && { mylasttourid: entryToShow.tour }),
    ...(lastEndedId > 0 && { lasttourid: lastEndedId, lastremiantime: settlingSeconds }),
    free: freeEntrySecondsLeft,
  };
}

/** Requests from the tournament lobby: joining, rankings, new hearts and prizes. */
export const tournaments: ServerFeature = {
  handlers: defineHandlers({
    gintour: toTournamentMessage,
    joingintour(context) {
      const { tournaments, players, player, user } = context;
      tournaments.join(player.userId);
      user.setVariables({ cp: players.get(player.userId).coins });
      return toTournamentMessage(context);
    },
    gintourconfig({ tournaments: { freePeriod, freeEntrySecondsLeft } }) {
      if (!freeEntrySecondsLeft) return PRIZE_SHARES;
      return {
        ...PRIZE_SHARES,
        freestart: Math.floor(freePeriod.begin / 1000),
        freeend: Math.floor(freePeriod.end / 1000),
      };
    },
    gintourtops(context, { i: tourid }) {
      const { leaders, pool, scores } = requireStandings(context, tourid ?? 0);
      return {
        tourid: tourid ?? 0,
        pool,
        scores,
        users: leaders.slice(0, MAX_RANKS).map((standing) => toRankedUser(context, standing)),
      };
    },
    gintourgameresult(context, { i }) {
      const tourid = i ?? 0;
      const { userId } = context.player;
      const { leaders, pool, scores } = requireStandings(context, tourid);
      const entry = context.tournaments.getEntry(userId, tourid);
      const rank = leaders.findIndex((leader) => leader.userId === userId) + 1;
      return {
        tourid,
        pool,
        scores,
        myscore: entry?.score ?? 0,
        ...(rank > 0 && rank <= MAX_RANKS && { myrank: rank }),
        myheart: entry?.hearts ?? START_HEARTS,
        cliamed: entry?.isClaimed ?? false,
        users: leaders.slice(0, WINNER_COUNT).map((standing) => toRankedUser(context, standing)),
      };
    },
    gintourexhange({ tournaments, players, player: { userId }, user }, { i }) {
      tournaments.refillHearts(userId, i ?? 0);
      user.setVariables({ dia: players.get(userId).diamonds });
      return { is: [i ?? 0, START_HEARTS] };
    },
    gintourclaim({ tournaments, players, player: { userId }, user }, { i }) {
      tournaments.claimPrize(userId, i ?? 0);
      user.setVariables({ cp: players.get(userId).coins });
      sendMessage(user, 'gintourclaim');
      return undefined;
    },
  }),
};

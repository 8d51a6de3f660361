import type { S2C_Gin_Tour, S2C_Gin_TourGameResult as Result } from '#network/protocol/generated/messages';
import { ENTRY_FEE } from '#rules/features/tournament';

/** The current tournament, or the next one if none is running. All times are in seconds since the epoch. */
export interface Tournament {
  readonly id: number;
  readonly isRunning: boolean;
  readonly hasJoined: boolean;
  readonly fee: number;
  /** Joining is free until this time. */
  readonly freeEnd: number;
  /** End of the tournament. If it has not begun yet, its start. */
  readonly end: number;
  /**
   * Id of the player's earliest tournament with an unclaimed prize, or else of the last one they have joined. 0 for
   * none.
   */
  readonly lastJoinedId: number;
  /** Id of the last tournament that has ended. 0 for none. */
  readonly lastEndedId: number;
  /** Time when the prizes of the last tournament are final. 0 if they already are. */
  readonly settlingEnd: number;
}

/**
 * Converts the server's answer. Remaining seconds become points in time, so the result stays valid as long as it is
 * kept.
 */
export function readTournament(state: S2C_Gin_Tour, now: number): Tournament {
  const moment = (left: number | null) => (left && left > 0 ? now + left : 0);
  return {
    id: state.tourid,
    isRunning: state.ingame,
    hasJoined: state.joingame,
    fee: state.fee || ENTRY_FEE,
    freeEnd: moment(state.free),
    end: moment(state.remiantime),
    lastJoinedId: state.mylasttourid ?? 0,
    lastEndedId: state.lasttourid ?? 0,
    settlingEnd: moment(state.lastremiantime),
  };
}

/** Returns how many coins it costs to join now. */
export const getEntryFee = ({ fee, freeEnd }: Tournament, now: number) => (freeEnd > now ? 0 : fee);

export const TournamentViewState = {
  TOUR_RUNNING: 'running',
  TOUR_WAITING: 'waiting',
  TOUR_SETTLING: 'settling',
  TOUR_REWARD_READY: 'reward ready',
  TOUR_NO_REWARD: 'no reward',
} as const;
export type TournamentViewState = (typeof TournamentViewState)[keyof typeof TournamentViewState];

const { TOUR_RUNNING, TOUR_WAITING, TOUR_SETTLING, TOUR_REWARD_READY, TOUR_NO_REWARD } = TournamentViewState;

/** Whether `lastJoinedId` is an earlier tournament, whose result the player may not have seen yet. */
const hasEarlierTournament = ({ id, lastJoinedId }: Tournament) => lastJoinedId > 0 && lastJoinedId !== id;

/** Returns the id of the tournament whose result the view should show. 0 for none. */
export const getShownId = (tournament: Tournament) => {
  const { id, isRunning, lastJoinedId, lastEndedId } = tournament;
  return hasEarlierTournament(tournament) ? lastJoinedId : isRunning ? id : lastEndedId;
};

/** Returns what the view shows. Null if that depends on a result that has not arrived yet. */
export function getState(tournament: Tournament, result: Result | null): TournamentViewState | null {
  const { isRunning, lastJoinedId, lastEndedId, settlingEnd } = tournament;
  if (!hasEarlierTournament(tournament)) return isRunning ? TOUR_RUNNING : TOUR_WAITING;
  const isSettling = settlingEnd > 0 && lastJoinedId === lastEndedId;
  if (!result) return isSettling ? TOUR_SETTLING : null;
  if (!result.myscore) return TOUR_NO_REWARD;
  if (result.cliamed) return TOUR_WAITING;
  return isSettling ? TOUR_SETTLING : TOUR_REWARD_READY;
}

/**
 * Whether the player has nothing left to claim in an earlier tournament, and the view can continue with a newer one.
 */
export const hasNothingToClaim = (tournament: Tournament, { cliamed, myscore }: Result) =>
  hasEarlierTournament(tournament) &&
  (!!cliamed || !myscore) &&
  (tournament.lastJoinedId !== tournament.lastEndedId || tournament.isRunning);

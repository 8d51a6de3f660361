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
  /** Time when the tournament ends or, if it has not begun yet, when it begins. */
  readonly nextChange: number;
  /**
   * Id of the earliest tournament with a prize that the player has not claimed. If there is none, the id of the latest
   * tournament that they have joined, or 0.
   */
  readonly lastJoinedId: number;
  /** Id of the tournament that ended last, or 0 if there is none. */
  readonly lastEndedId: number;
  /** When the prizes of the last tournament become final. 0 if they already are. */
  readonly settlingEnd: number;
}

/** Converts the server's answer. Remaining seconds become absolute times, so the result does not go out of date. */
export function readTournament(answer: S2C_Gin_Tour, now: number): Tournament {
  const toAbsoluteTime = (secondsLeft: number | null) =>
    secondsLeft && secondsLeft > 0 ? now + secondsLeft : 0;
  return {
    id: answer.tourid,
    isRunning: answer.ingame,
    hasJoined: answer.joingame,
    fee: answer.fee || ENTRY_FEE,
    freeEnd: toAbsoluteTime(answer.free),
    nextChange: toAbsoluteTime(answer.remiantime),
    lastJoinedId: answer.mylasttourid ?? 0,
    lastEndedId: answer.lasttourid ?? 0,
    settlingEnd: toAbsoluteTime(answer.lastremiantime),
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

/** Returns the id of the tournament whose result the view should show, or 0 if there is none. */
export const getShownTournamentId = (tournament: Tournament) => {
  const { id, isRunning, lastJoinedId, lastEndedId } = tournament;
  if (hasEarlierTournament(tournament)) return lastJoinedId;
  return isRunning ? id : lastEndedId;
};

/** Returns the state that the view should show. Null if the state depends on a result that has not arrived yet. */
export function getViewState(tournament: Tournament, result: Result | null): TournamentViewState | null {
  const { isRunning, lastJoinedId, lastEndedId, settlingEnd } = tournament;
  if (!hasEarlierTournament(tournament)) return isRunning ? TOUR_RUNNING : TOUR_WAITING;
  const isSettling = settlingEnd > 0 && lastJoinedId === lastEndedId;
  if (!result) return isSettling ? TOUR_SETTLING : null;
  if (!result.myscore) return TOUR_NO_REWARD;
  if (result.cliamed) return TOUR_WAITING;
  return isSettling ? TOUR_SETTLING : TOUR_REWARD_READY;
}

/** Whether the player has nothing left to claim from an earlier tournament, and the view can move on to a newer one. */
export const hasNothingToClaim = (tournament: Tournament, { cliamed, myscore }: Result) =>
  hasEarlierTournament(tournament) &&
  (!!cliamed || !myscore) &&
  (tournament.lastJoinedId !== tournament.lastEndedId || tournament.isRunning);

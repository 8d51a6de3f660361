import type { Settings } from '../settings';

/** A tournament from which the times of all others are calculated. */
export interface Anchor {
  readonly id: number;
  /** Start time in milliseconds since the epoch. */
  readonly begin: number;
}

/** The state of the tournament schedule at a given time. */
export interface ScheduleState {
  /** Id of the current tournament, or of the next one during a pause. */
  readonly id: number;
  readonly isRunning: boolean;
  /** Seconds until the current tournament ends or the next one begins. Rounded up, so it is never 0. */
  readonly secondsLeft: number;
  /** Seconds until the results of the previous tournament are final, or 0. */
  readonly settlingSeconds: number;
  /** The elapsed fraction of the current tournament, from 0 to 1. */
  readonly finishedShare: number;
}

/** Calculates the state of the tournament schedule from the time alone, so no timer is needed. */
export function getScheduleState(now: number, anchor: Anchor, settings: Settings): ScheduleState {
  const {
    tournament: tournamentSeconds,
    tournamentPause: pauseSeconds,
    tournamentSettles: settlingSeconds,
  } = settings;
  // If the clock was set back to before the anchor tournament, treat that tournament as just started.
  const secondsSinceAnchor = Math.max(0, now - anchor.begin) / 1000;
  const periodSeconds = tournamentSeconds + pauseSeconds;
  const finishedPeriods = Math.floor(secondsSinceAnchor / periodSeconds);
  const secondsInPeriod = secondsSinceAnchor - finishedPeriods * periodSeconds;
  const id = anchor.id + finishedPeriods;
  if (secondsInPeriod < tournamentSeconds)
    return {
      id,
      isRunning: true,
      secondsLeft: Math.ceil(tournamentSeconds - secondsInPeriod),
      settlingSeconds: 0,
      finishedShare: secondsInPeriod / tournamentSeconds,
    };
  return {
    id: id + 1,
    isRunning: false,
    secondsLeft: Math.ceil(periodSeconds - secondsInPeriod),
    settlingSeconds: Math.max(0, Math.ceil(tournamentSeconds + settlingSeconds - secondsInPeriod)),
    finishedShare: 0,
  };
}

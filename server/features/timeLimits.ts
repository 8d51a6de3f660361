import { DAY } from '#data/time';
import { FOR_LIFE } from '#data/timedItems';
import type { Clock } from '../clock';
import type { Player } from '../players/types';

/** Player fields with the end times of the timed features: private tables, auto sort and the discard reader. */
export const TIMED_TRAITS = ['privateEnd', 'autoSortEnd', 'showCardsEnd'] as const;
export type TimedTrait = (typeof TIMED_TRAITS)[number];

/**
 * Returns the new end of a timed feature in seconds since the epoch. If the old end has passed, the days count from
 * now.
 */
export const extendByDays = ({ now }: Player, endTime: number, days: number) =>
  endTime === FOR_LIFE ? FOR_LIFE : Math.max(now, endTime) + days * DAY;

/**
 * Returns the current day, in days since the epoch. Daily limits and rewards reset when the number changes, at midnight
 * UTC.
 */
export const getCurrentDay = ({ now }: Player) => Math.floor(now / DAY);

/** Returns the seconds until midnight UTC, when daily limits and rewards reset. */
export const getSecondsUntilTomorrow = (player: Player) => (getCurrentDay(player) + 1) * DAY - player.now;

/** Returns the current time in seconds since the epoch, the unit that messages use. */
export const getUnixTime = ({ clock }: { readonly clock: Clock }) => Math.floor(clock.now() / 1000);

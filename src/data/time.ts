// Durations in seconds, the unit of the times in the server's messages.
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** A day in milliseconds, for calculations with `Date.now()`. */
export const DAY_MS = 1000 * DAY;

/** Converts a time in milliseconds to the number of days since the epoch. */
export const getDayNumber = (time: number) => Math.floor(time / DAY_MS);

// Durations in seconds, the unit of the times that the server sends.
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** Length of a day in milliseconds, the unit of `Date.now()`. */
export const DAY_MS = 1000 * DAY;

/** Converts a time in milliseconds to the number of days since the epoch. */
export const getDayNumber = (time: number) => Math.floor(time / DAY_MS);

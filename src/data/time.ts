// In seconds, the unit in which the server sends times
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** Length of a day in milliseconds, the unit of the clock. */
export const DAY_MS = 1000 * DAY;

/** Converts a time in milliseconds to the number of days since the epoch. */
export const dayOf = (time: number) => Math.floor(time / DAY_MS);

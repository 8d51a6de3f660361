// In seconds, as the server counts them
export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** In milliseconds, as clocks tell the time. */
export const DAY_MS = 1000 * DAY;

/** The day of a time that is told in milliseconds, counted from the epoch. */
export const dayOf = (time: number) => Math.floor(time / DAY_MS);

import { DAY } from '#data/time';

/** For whom the days never end. */
export const FOR_LIFE = -1;

/** Until when somebody has an item that he gets some days of. In seconds since the epoch. */
export const addDays = (end: number, days: number) =>
  end === FOR_LIFE ? FOR_LIFE : Math.max(Math.floor(Date.now() / 1000), end) + days * DAY;

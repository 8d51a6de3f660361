import { DAY } from '#data/time';
import type { Player } from '../players/types';

/** For whom the days never end. */
export const FOR_LIFE = -1;

/** Until when somebody has an item that he gets some days of. In seconds since the epoch. */
export const addDays = ({ now }: Player, end: number, days: number) =>
  end === FOR_LIFE ? FOR_LIFE : Math.max(now, end) + days * DAY;

import { timeSpellings } from '#data/timeSpellings';
import { spellTime } from '#framework/util/spellTime';

export const DAY = 86_400;

/** What is left of an item that runs out. */
export const getTimeString = (seconds: number) => spellTime(seconds, timeSpellings.item);

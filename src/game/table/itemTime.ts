import { timeSpellings } from '#data/timeSpellings';
import { spellTime } from '#framework/util/spellTime';

/** What is left of an item that runs out. */
export const getTimeString = (seconds: number) => spellTime(seconds, timeSpellings.item);

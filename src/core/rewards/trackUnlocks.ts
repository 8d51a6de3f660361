import { DAY, HOUR } from '#data/time';
import { FOR_LIFE, TIMED_ITEMS } from '#data/timedItems';
import { now } from '#model/now';
import type { UserManager } from '../UserManager';
import { formatDaysShort } from './prizes';
import { showReward } from './showReward';
import { TIMED_ITEM, timedItems, type TimedItem } from './timedItems';

/**
 * Slightly less than one day, and slightly less than one hour, in seconds. Some time passes before the answer arrives,
 * so a full day may already be a little shorter.
 */
const NEARLY_A_DAY = 86_000;
const NEARLY_AN_HOUR = 3000;

/** Formats how long something is unlocked, for example "3Days". Returns '' for less than about an hour. */
export function getExchangeTimeString(seconds: number): string {
  if (seconds > NEARLY_A_DAY) return formatDaysShort(Math.round(seconds / DAY));
  return seconds > NEARLY_AN_HOUR ? `${Math.round(seconds / HOUR)}Hours` : '';
}

/** Stores a feature's new end time, and returns how many seconds were added. */
function extendUnlock(userMng: UserManager, { end, unlocked }: TimedItem, newEnd: number) {
  const added = newEnd - Math.max(userMng[end], Math.floor(now()));
  userMng[end] = newEnd;
  userMng.gameCore.uiMng.dispatch(unlocked);
  return added;
}

/** Unlocks a feature until `newEnd`, and shows the player how much time was added. */
export function extendAndShowUnlock(userMng: UserManager, item: TimedItem, newEnd: number) {
  const added = extendUnlock(userMng, item, newEnd);
  const isForLife = newEnd === FOR_LIFE && item.icon === TIMED_ITEM.AUTO_SORT;
  const text = isForLife ? 'Lifetime' : getExchangeTimeString(added);
  if (isForLife || added > 0) showReward(userMng.gameCore, { kind: 'time', text, item: item.icon });
}

export function trackUnlocks(userMng: UserManager) {
  const on = (command: TimedItem['command'] | 'claimfreeshowcard', listener: (newEnd: number) => void) =>
    userMng.gameCore.uiMng.addAnswerListener(command, userMng, ({ i: newEnd }) => {
      if (newEnd !== null) listener(newEnd);
    });
  for (const item of Object.values(timedItems))
    on(item.command, (newEnd) => extendAndShowUnlock(userMng, item, newEnd));
  // A free trial is not presented as a reward.
  on('claimfreeshowcard', (newEnd) => extendUnlock(userMng, timedItems[TIMED_ITEMS.DISCARD_READER], newEnd));
}

import { DAY, HOUR } from '#data/time';
import { FOR_LIFE, TIMED_ITEMS } from '#data/timedItems';
import { now } from '#model/now';
import type { UserManager } from '../UserManager';
import { formatDaysShort } from './prizes';
import { showReward } from './showReward';
import { TIMED_ITEM_ICON, timedItems, type TimedItem } from './timedItems';

/**
 * A little less than a day, and a little less than an hour, in seconds. By the time the server's answer arrives, a full
 * day may already be slightly shorter.
 */
const NEARLY_A_DAY = 86_000;
const NEARLY_AN_HOUR = 3000;

/** Formats how long something is unlocked, for example "3Days". Returns '' for less than about an hour. */
export function getExchangeTimeString(seconds: number): string {
  if (seconds > NEARLY_A_DAY) return formatDaysShort(Math.round(seconds / DAY));
  return seconds > NEARLY_AN_HOUR ? `${Math.round(seconds / HOUR)}Hours` : '';
}

/** Stores a feature's new end time, and returns how many seconds were added. */
function extendUnlock(
  userMng: UserManager,
  { end: endTimeField, unlocked: unlockEvent }: TimedItem,
  newEndTime: number,
) {
  const addedSeconds = newEndTime - Math.max(userMng[endTimeField], Math.floor(now()));
  userMng[endTimeField] = newEndTime;
  userMng.gameCore.uiMng.dispatch(unlockEvent);
  return addedSeconds;
}

/** Unlocks a feature until `newEndTime`, and shows the player how much time was added. */
export function extendAndShowUnlock(userMng: UserManager, item: TimedItem, newEndTime: number) {
  const addedSeconds = extendUnlock(userMng, item, newEndTime);
  const isForLife = newEndTime === FOR_LIFE && item.icon === TIMED_ITEM_ICON.AUTO_SORT;
  const text = isForLife ? 'Lifetime' : getExchangeTimeString(addedSeconds);
  // Until the reward appears, a second tap would buy the same item again.
  if (isForLife || addedSeconds > 0)
    showReward(userMng.gameCore, { kind: 'time', text, item: item.icon })?.blockTaps();
}

export function trackUnlocks(userMng: UserManager) {
  const listenTo = (
    command: TimedItem['command'] | 'claimfreeshowcard',
    listener: (newEndTime: number) => void,
  ) =>
    userMng.gameCore.uiMng.addAnswerListener(command, userMng, ({ i: newEndTime }) => {
      if (newEndTime !== null) listener(newEndTime);
    });
  for (const item of Object.values(timedItems))
    listenTo(item.command, (newEndTime) => extendAndShowUnlock(userMng, item, newEndTime));
  // A free trial is not presented as a reward.
  listenTo('claimfreeshowcard', (newEndTime) =>
    extendUnlock(userMng, timedItems[TIMED_ITEMS.DISCARD_READER], newEndTime),
  );
}

import { DAY, HOUR } from '#data/time';
import { FOR_LIFE, TIMED_GOODS } from '#data/timedGoods';
import { now } from '#model/now';
import type { UserManager } from '../UserManager';
import { days } from './prizes';
import { showReward } from './showReward';
import { TIMED_ITEM, timedItems, type TimedItem } from './timedItems';

/** Time runs while an answer is on its way: a little less than a day or an hour is one still. */
const NEARLY_A_DAY = 86_000;
const NEARLY_AN_HOUR = 3000;

/** How long something stays unlocked, in a few letters. */
export function getExchangeTimeString(seconds: number): string {
  if (seconds > NEARLY_A_DAY) return days(Math.round(seconds / DAY));
  return seconds > NEARLY_AN_HOUR ? `${Math.round(seconds / HOUR)}Hours` : '';
}

/** Keeps the new end of what the player has unlocked. Answers how many seconds that has added. */
function unlock(userMng: UserManager, { end, unlocked }: TimedItem, newEnd: number) {
  const added = newEnd - Math.max(userMng[end], Math.floor(now()));
  userMng[end] = newEnd;
  userMng.gameCore.uiMng.dispatch(unlocked);
  return added;
}

/** The player sees what he has got. */
export function takeUnlock(userMng: UserManager, item: TimedItem, newEnd: number) {
  const added = unlock(userMng, item, newEnd);
  const isForLife = newEnd === FOR_LIFE && item.icon === TIMED_ITEM.AUTO_SORT;
  const text = isForLife ? 'Lifetime' : getExchangeTimeString(added);
  if (isForLife || added > 0) showReward(userMng.gameCore, { kind: 'time', text, item: item.icon });
}

export function followUnlocks(userMng: UserManager) {
  const on = (command: TimedItem['command'] | 'claimfreeshowcard', take: (newEnd: number) => void) =>
    userMng.gameCore.uiMng.addAnswerListener(command, userMng, ({ i: newEnd }) => {
      if (newEnd !== null) take(newEnd);
    });
  for (const item of Object.values(timedItems))
    on(item.command, (newEnd) => takeUnlock(userMng, item, newEnd));
  // Nobody celebrates a free trial.
  on('claimfreeshowcard', (newEnd) => unlock(userMng, timedItems[TIMED_GOODS.DISCARD_READER], newEnd));
}

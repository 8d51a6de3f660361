import { Command } from '#data/Command';
import { now } from '#model/now';
import type { Heard } from '#network/protocol/types';
import type { UserManager } from '../UserManager';
import { showReward, TIMED_ITEM } from './showReward';

const HOUR = 3600;
const DAY = 24 * HOUR;
/** Time runs while an answer is on its way: a little less than a day or an hour is one still. */
const NEARLY_A_DAY = 86_000;
const NEARLY_AN_HOUR = 3000;

const FOR_LIFE = -1;

/** What can be unlocked for some time, by the request that does it. */
const UNLOCKS = {
  privateexhange: {
    end: 'privateRoomCloseTime',
    event: Command.UI_CMD_PRIVATE_UNLOCK,
    item: TIMED_ITEM.PRIVATE,
  },
  autosortexhange: {
    end: 'autoSortCloseTime',
    event: Command.UI_CMD_AUTOSORT_UNLOCK,
    item: TIMED_ITEM.AUTO_SORT,
  },
  showcardsexhange: {
    end: 'showCardsCloseTime',
    event: Command.UI_CMD_DISCARDREADER_UNLOCK,
    item: TIMED_ITEM.DISCARD_READER,
  },
  /** A free trial, which nobody celebrates. */
  claimfreeshowcard: {
    end: 'showCardsCloseTime',
    event: Command.UI_CMD_DISCARDREADER_UNLOCK,
    item: null,
  },
} as const;

/** How long something stays unlocked, in a few letters. */
export function getExchangeTimeString(seconds: number): string {
  const days = Math.round(seconds / DAY);
  if (seconds > NEARLY_A_DAY) return days === 1 ? '1Day' : `${days}Days`;
  return seconds > NEARLY_AN_HOUR ? `${Math.round(seconds / HOUR)}Hours` : '';
}

/** Keeps the new end of what the player has unlocked, and shows him what he has got. */
export function takeUnlock(userMng: UserManager, command: keyof typeof UNLOCKS, newEnd: number) {
  const { end, event, item } = UNLOCKS[command];
  const added = newEnd - Math.max(userMng[end], Math.floor(now()));
  userMng[end] = newEnd;
  userMng.gameCore.uiMng.dispatch(event);
  const isForLife = newEnd === FOR_LIFE && command === 'autosortexhange';
  if (item === null || !(isForLife || added > 0)) return;
  const text = isForLife ? 'Lifetime' : getExchangeTimeString(added);
  showReward(userMng.gameCore, { kind: 'time', text, item });
}

/** A refusal changes nothing. */
export function followUnlocks(userMng: UserManager) {
  for (const command of Object.keys(UNLOCKS) as (keyof typeof UNLOCKS)[])
    userMng.gameCore.uiMng.addListener(command, userMng, (answer: Heard<typeof command>) => {
      if (!answer.cmd && answer.i !== null) takeUnlock(userMng, command, answer.i);
    });
}

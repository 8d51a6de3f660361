import { Command } from '#data/Command';
import type { Heard } from '#network/protocol/types';
import type { UserManager } from './UserManager';

/** What can be unlocked for some days, by the request that buys it. */
const UNLOCKS = {
  privateexhange: { end: 'privateRoomCloseTime', event: Command.UI_CMD_PRIVATE_UNLOCK },
  autosortexhange: { end: 'autoSortCloseTime', event: Command.UI_CMD_AUTOSORT_UNLOCK },
  showcardsexhange: { end: 'showCardsCloseTime', event: Command.UI_CMD_DISCARDREADER_UNLOCK },
  claimfreeshowcard: { end: 'showCardsCloseTime', event: Command.UI_CMD_DISCARDREADER_UNLOCK },
} as const;

/** Keeps the new end of what the player has unlocked. A refusal changes nothing. */
export function followUnlocks(userMng: UserManager) {
  const { uiMng } = userMng.gameCore;
  for (const [command, { end, event }] of Object.entries(UNLOCKS))
    uiMng.addListener(command, userMng, (answer: Heard<'privateexhange'>) => {
      if (answer.cmd || answer.i === null) return;
      userMng[end] = answer.i;
      uiMng.dispatch(event);
    });
}

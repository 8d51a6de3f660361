import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';

/** Calls `action` if the event is still running. Otherwise, tells the player that it is over. */
export function runIfEventIsOpen({ uiMng }: GameCore, action: () => void) {
  if ((ITarvel.getCurPlayer()?.xmasProfile.finish ?? 0) < now()) uiMng.openUI(UIInfo.GIN_XMAS_TIPS_POPUP);
  else action();
}

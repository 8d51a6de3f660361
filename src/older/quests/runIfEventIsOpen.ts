import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';

/** Calls `act` if the event is still running. Otherwise, tells the player that it has ended. */
export function runIfEventIsOpen({ uiMng }: GameCore, act: () => void) {
  if ((ITarvel.getCurPlayer()?.xmasProfile.finish ?? 0) < now()) uiMng.openUI(UIInfo.GIN_XMAS_TIPS_POPUP);
  else act();
}

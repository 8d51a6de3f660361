import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';

/** Does it, unless the event has ended: then the player hears of that instead. */
export function whileOpen({ uiMng }: GameCore, act: () => void) {
  if ((ITarvel.getCurPlayer()?.xmasProfile.finish ?? 0) < now()) uiMng.openUI(UIInfo.GIN_XMAS_TIPS_POPUP);
  else act();
}

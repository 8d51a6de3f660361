import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';

/** The search before may still wait for its way out; the new one begins when it has gone. */
function whenSearchIsOver({ uiMng }: GameCore, begin: () => void) {
  if (!uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_MATCH)) return begin();
  const waiting = {};
  uiMng.addListener('PopUpClose', waiting, () => {
    if (uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_MATCH)) return;
    uiMng.removeListenerWithTarget(waiting);
    begin();
  });
}

/** Plays at the level that suits the player's coins. Answers false when none is known. */
export function quickStart(gameCore: GameCore): boolean {
  const { gameMng } = gameCore;
  const level = gameMng.tables.getQuickGameConfig();
  if (!level) return false;
  const { betmin, roomlv, rtp } = level;
  if (gameMng.hasEnoughChips2(betmin))
    whenSearchIsOver(gameCore, () => gameCore.userMng?.playRezUride(1, 1, false, 0, 0, roomlv, rtp));
  return true;
}

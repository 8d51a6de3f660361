import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';
import { GAME_TYPE } from '#rules/gin/variants';
import { hasGamesOrShowTip } from './hasGamesOrShowTip';

const { CLASSIC } = GIN_ROOM_TYPE;
const { KNOCK_AND_GIN } = GAME_TYPE;

/**
 * Calls `startSearch` immediately, or once the view of the previous search has closed. That view stays open until the
 * player has left its room.
 */
function callAfterPreviousSearch({ uiMng }: GameCore, startSearch: () => void) {
  if (!uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_MATCH)) return startSearch();
  const listenerOwner = {};
  uiMng.addListener('PopUpClose', listenerOwner, () => {
    if (uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_MATCH)) return;
    uiMng.removeListenerWithTarget(listenerOwner);
    startSearch();
  });
}

/**
 * Starts a search at the level that suits the player's coins. If the player has too few coins, offers them more.
 * Returns false if there is no level for this player.
 */
export function startQuickSearch(gameCore: GameCore, analyticsEvent?: DataAnalysisKey): boolean {
  if (!hasGamesOrShowTip(gameCore)) return false;
  const { gameMng, dataAnalysisMng } = gameCore;
  const { catalog } = gameMng;
  const level = catalog.getQuickGameConfig();
  if (!level) {
    const lowestLevel = catalog.getGinGameConfig(CLASSIC, KNOCK_AND_GIN);
    if (lowestLevel) gameMng.hasEnoughChips2(lowestLevel.minchips);
    return false;
  }
  const { roomlv, betmin, rtp } = level;
  if (!gameMng.hasEnoughChips2(betmin)) return true;
  callAfterPreviousSearch(gameCore, () => {
    gameCore.userMng?.playRezUride(KNOCK_AND_GIN, CLASSIC, false, 0, 0, roomlv, rtp);
    if (analyticsEvent) dataAnalysisMng.sendData(analyticsEvent, `Room_level:${roomlv}`);
  });
  return true;
}

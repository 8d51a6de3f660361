import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';

/**
 * Returns false and shows a popup if the server offers no games. Returns true while the server's list has not arrived
 * yet.
 */
export function hasGamesOrShowTip({ uiMng, gameMng }: GameCore): boolean {
  const { ginRoomLevelConfig: levels, gotLevels } = gameMng.catalog;
  if (levels[GIN_ROOM_TYPE.CLASSIC] || !gotLevels) return true;
  uiMng.openUI(UIInfo.GIN_RUMMY_NO_GAME_CONFIG_TIP);
  return false;
}

import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';

const CLASSIC = 1;

/** Whether there is anything to choose from. The player reads it when the server offers no games. */
export function hasGames({ uiMng, gameMng }: GameCore): boolean {
  const levels = gameMng.tables.ginRoomLevelConfig;
  if (levels[CLASSIC] || !Object.keys(levels).length) return true;
  uiMng.openUI(UIInfo.GIN_RUMMY_NO_GAME_CONFIG_TIP);
  return false;
}

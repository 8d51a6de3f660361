import { scheduleOnce } from '#engine/schedule';
import { ITarvel } from '#network/ITarvel';
import { njb } from '#platform/bridge/njb';
import type { GameCore } from '../GameCore';

/**
 * Follows the link that the app was opened with. True when it leads into a room. It waits for the login; codes wait
 * for the lobby's own windows.
 */
export function followLink(gameCore: GameCore): boolean {
  const link = njb.launchQueryJson;
  if (!link || link.type || !ITarvel.isConnected() || !gameCore.gameMng.logined) return false;
  njb.launchQueryJson = null;
  // Whoever sits at a table stays there.
  if (gameCore.uiMng.isInGame || ITarvel.isInRoom()) return false;
  scheduleOnce(gameCore, () => gameCore.userMng?.playInRoom(link.room_name), 0.1);
  return true;
}

import { scheduleOnce } from '#engine/schedule';
import { ITarvel } from '#network/ITarvel';
import { njb } from '#platform/bridge/njb';
import type { GameCore } from '../GameCore';

/**
 * Follows the link that the app was opened with, once the player is logged in. True when it leads into a room. Codes
 * are for the lobby's own windows.
 */
export function followLink(gameCore: GameCore): boolean {
  const { gameMng, uiMng, initPopupMng } = gameCore;
  if (!ITarvel.isConnected() || !gameMng.logined) return false;
  const link = njb.launchQueryJson;
  // Whoever sits at a table stays there. It waits for him in the lobby.
  if (link && !link.type && (uiMng.isInGame || ITarvel.isInRoom())) return false;
  njb.launchQueryJson = null;
  if (link && !link.type) {
    scheduleOnce(gameCore, () => gameCore.userMng?.playInRoom(link.room_name), 0.1);
    return true;
  }
  if (link?.type === 'redeemcode') initPopupMng.redeemCodeData = link;
  else initPopupMng.redeemCodeComplete = true;
  if (link?.type === 'invitecode') initPopupMng.inviteCodeData = link;
  return false;
}

import { UIInfo } from '#data/UIInfo';
import type { GameCore } from '../GameCore';

/** After a failed social network login, asks the player whether to continue as a guest. */
export function offerGuestLogin(gameCore: GameCore, playAsGuest: () => void) {
  const { gameMng, uiMng } = gameCore;
  if (gameMng.isBackground) return gameMng.cacheUIData(() => offerGuestLogin(gameCore, playAsGuest));
  // Do not ask if the player has started playing some other way in the meantime.
  if (gameCore.userMng) return;
  const text = "Facebook login didn't work. Play as a guest? Your progress stays on this device.";
  // In instant games, players can only continue as a guest, so the alert has no cancel button.
  const buttonCount = uiMng.curSceneKey === UIInfo.FB_LOGIN_SCENE.name ? 1 : 2;
  gameMng.showAlert(text, null, buttonCount, playAsGuest, null, 'Guest');
}

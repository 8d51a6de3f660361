import { UIInfo } from '#data/UIInfo';
import type { GameCore } from '../GameCore';

/** Asks whether the player wants to continue as a guest, after a login with the social network has failed. */
export function offerGuestLogin(gameCore: GameCore, play: () => void) {
  const { gameMng, uiMng } = gameCore;
  if (gameMng.isBackground) return gameMng.cacheUIData(() => offerGuestLogin(gameCore, play));
  // The player may have started to play in another way before the question could be shown.
  if (gameCore.userMng) return;
  const text = 'You could not be logged in with Facebook. Play as a guest? This device keeps your progress.';
  // An instant game offers no other way to log in, so its question has no cancel button.
  const buttons = uiMng.curSceneKey === UIInfo.FB_LOGIN_SCENE.name ? 1 : 2;
  gameMng.showAlert(text, null, buttons, play, null, 'Guest');
}

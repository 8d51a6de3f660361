import { UIInfo } from '#data/UIInfo';
import type { GameCore } from '../GameCore';

/** Nobody becomes a guest without knowing it. */
export function offerGuest(gameCore: GameCore, play: () => void) {
  const { gameMng, uiMng } = gameCore;
  if (gameMng.isBackground) return gameMng.cacheUIData(() => offerGuest(gameCore, play));
  // While the question waited, the player may have begun in another way.
  if (gameCore.userMng) return;
  const text = 'You could not be logged in with Facebook. Play as a guest? This device keeps your progress.';
  // An instant game has no other way in.
  const buttons = uiMng.curSceneKey === UIInfo.FB_LOGIN_SCENE.name ? 1 : 2;
  gameMng.showAlert(text, null, buttons, play, null, 'Guest');
}

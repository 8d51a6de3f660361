import { runtime } from '#data/Config';
import { ITarvel } from '#network/ITarvel';

/**
 * Called after a login. In an instant game, asks the player to allow messages from the game, and sends their photo's
 * URL to the server. When the game is paused, tells the host platform when the next daily wheel is available.
 */
export function notifyHostOfLogin() {
  const host = runtime.isInstantGame ? globalThis.FBInstant : undefined;
  if (!host) return;
  ITarvel.sendMsg('cacheusericon', { i: host.player.getPhoto() });
  // Ignore errors: the player may decline, or the host may not support such messages.
  host.player.subscribeBotAsync().catch(() => {});
  host.onPause(() => {
    const { nextSignInTime = -1 } = ITarvel.gameCore?.userMng ?? {};
    host.setSessionData({ nextSignInTime });
  });
}

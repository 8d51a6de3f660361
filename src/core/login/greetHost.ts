import { runtime } from '#data/Config';
import { ITarvel } from '#network/ITarvel';

/**
 * After a login the host of instant games may write to the player, and knows when his next wheel is due. The server
 * learns where his picture is.
 */
export function greetHost() {
  const host = runtime.isInstantGame ? globalThis.FBInstant : undefined;
  if (!host) return;
  ITarvel.sendMsg('cacheusericon', { i: host.player.getPhoto() });
  // He may say no, or the host may not offer it.
  host.player.subscribeBotAsync().catch(() => {});
  host.onPause(() => {
    const { nextSignInTime = -1 } = ITarvel.gameCore?.userMng ?? {};
    host.setSessionData({ nextSignInTime });
  });
}

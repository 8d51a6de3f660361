import { runtime } from '#data/Config';

/** After a login the host of instant games may write to the player. */
export function greetHost() {
  // He may say no, or the host may not offer it.
  if (runtime.isInstantGame) globalThis.FBInstant?.player.subscribeBotAsync().catch(() => {});
}

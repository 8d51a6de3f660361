import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { LogUtil } from '#framework/util/LogUtil';

/** Element id of the social network's script on web pages. */
const SCRIPT_ID = 'facebook-jssdk';

/** Returns the settings of the instant game that runs on this host, or null. If several match, returns the last one. */
export const findInstantGame = (hostname = location.hostname) =>
  settings.socialNetwork.instantGames.findLast(({ app }) => app && hostname.includes(app)) ?? null;

/** Sets `runtime.isInstantGame`. Call this before any code that reads it. */
export function detectInstantGame(hostname?: string) {
  runtime.isInstantGame = findInstantGame(hostname) !== null;
}

/** Returns the game's id on the social network, or an empty string if it has none. */
export const getAppId = () => (runtime.isInstantGame && findInstantGame()?.app) || settings.socialNetwork.app;

/**
 * Loads the social network's script and calls `onReady` once it has started. The game continues without the script if
 * none is configured or if it cannot be loaded.
 */
export function loadSocialSdk(onReady: () => void) {
  const { sdk } = settings.socialNetwork;
  const appId = sdk && getAppId();
  if (!appId) {
    onReady();
    return;
  }
  const start = () => {
    LogUtil.debug('IFacebook', '---------------------------- Facebook Init Finish -----------------------');
    globalThis.FB?.init({ appId, xfbml: true, version: 'v6.0' });
    globalThis.FB?.AppEvents.logPageView();
    onReady();
  };
  // The page may have loaded the script itself.
  if (globalThis.FB) {
    start();
    return;
  }
  globalThis.fbAsyncInit = start;
  if (document.getElementById(SCRIPT_ID)) return;
  const script = document.createElement('script');
  script.id = SCRIPT_ID;
  script.src = sdk;
  script.onerror = onReady;
  document.head.append(script);
}

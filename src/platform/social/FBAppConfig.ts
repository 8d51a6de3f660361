import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { LogUtil } from '#framework/util/LogUtil';

/** The id by which pages know the network's script. */
const SCRIPT = 'facebook-jssdk';

/** The instant game that the page is served as; the last registration wins. */
export const findInstantGame = (host = location.hostname) =>
  settings.socialNetwork.instantGames.findLast(({ app }) => app && host.includes(app)) ?? null;

/** Has to run before anything asks for `runtime.isInstantGame`. */
export function detectInstantGame(host?: string) {
  runtime.isInstantGame = findInstantGame(host) !== null;
}

/** The game's registration at the social network; empty when it has none. */
export const getAppId = () => (runtime.isInstantGame && findInstantGame()?.app) || settings.socialNetwork.app;

/**
 * Loads the script of the social network and calls `done` when it has started. The game goes on without it when
 * there is none or it does not come.
 */
export function loadSdk(done: () => void) {
  const { sdk } = settings.socialNetwork;
  const appId = sdk && getAppId();
  if (!appId) {
    done();
    return;
  }
  const start = () => {
    LogUtil.debug('IFacebook', '---------------------------- Facebook Init Finish -----------------------');
    globalThis.FB?.init({ appId, xfbml: true, version: 'v6.0' });
    globalThis.FB?.AppEvents.logPageView();
    done();
  };
  // The page may bring it along, and may have started it.
  if (globalThis.FB) {
    start();
    return;
  }
  globalThis.fbAsyncInit = start;
  if (document.getElementById(SCRIPT)) return;
  const script = document.createElement('script');
  script.id = SCRIPT;
  script.src = sdk;
  script.onerror = done;
  document.head.append(script);
}

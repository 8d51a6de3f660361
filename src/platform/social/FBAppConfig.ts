import { runtime } from '#data/Config';
import { settings } from '#data/settings';

/** The instant game that the page is served as; the last registration wins. */
export const findInstantGame = (host = location.hostname) =>
  settings.socialNetwork.instantGames.findLast(({ app }) => app && host.includes(app)) ?? null;

/** Has to run before anything asks for `runtime.isInstantGame`. */
export function detectInstantGame(host?: string) {
  runtime.isInstantGame = findInstantGame(host) !== null;
}

/**
 * Loads the script of the social network and calls `done` when it has started. The game goes on without it when
 * there is none or it does not come.
 */
export function loadSdk(done: () => void) {
  const { sdk, app } = settings.socialNetwork;
  const appId = sdk && (findInstantGame()?.app ?? app);
  if (!appId) {
    done();
    return;
  }
  globalThis.fbAsyncInit = () => {
    globalThis.FB?.init({ appId, xfbml: true, version: 'v6.0' });
    globalThis.FB?.AppEvents.logPageView();
    done();
  };
  const script = document.createElement('script');
  script.src = sdk;
  script.onerror = done;
  document.head.append(script);
}

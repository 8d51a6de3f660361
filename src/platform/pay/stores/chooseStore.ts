import { AppConfig, runtime } from '#data/Config';
import { amazon } from './amazon';
import { apple } from './apple';
import { catappult } from './catappult';
import { google } from './google';
import { instantGames } from './instantGames';
import { socialNetworkStore } from './socialNetworkStore';
import type { Store } from './Store';
import { testStore } from './testStore';

/** Returns the store that the game uses. It depends on the build and, in browsers, also on the page's address. */
export function chooseStore(): Store {
  if (runtime.isInstantGame) return instantGames;
  if (runtime.isBrowser) return testStore.isAvailable ? testStore : socialNetworkStore;
  if (runtime.os === 'iOS') return apple;
  if (AppConfig.CATAPULT) return catappult;
  return AppConfig.AMAZON ? amazon : google;
}

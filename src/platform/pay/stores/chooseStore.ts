import { AppConfig, runtime } from '#data/Config';
import { amazon } from './amazon';
import { apple } from './apple';
import { catappult } from './catappult';
import { google } from './google';
import { instantGames } from './instantGames';
import { socialNetworkStore } from './socialNetworkStore';
import type { Store } from './Store';
import { testStore } from './testStore';

/** Returns this build's store. Each build uses only one store. */
export function chooseStore(): Store {
  if (runtime.isInstantGame) return instantGames;
  if (runtime.isBrowser) return testStore.isAvailable ? testStore : socialNetworkStore;
  if (runtime.os === 'iOS') return apple;
  if (AppConfig.CATAPULT) return catappult;
  return AppConfig.AMAZON ? amazon : google;
}

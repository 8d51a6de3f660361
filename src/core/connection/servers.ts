import { settings } from '#data/settings';
import type { HostFound } from '#network/HostList';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from '../GameCore';

const createAddressSetter =
  ({ gameMng }: GameCore): HostFound =>
  (...address) => {
    if (!settings.server.TARV_HOST_TEST) gameMng.smartfoxConfig = address;
  };

/**
 * Loads the latest list of servers and chooses one of them for the next connection. If that fails, a known server is
 * used.
 */
export const refreshServers = (gameCore: GameCore, then?: () => void) =>
  ITarvel.loadHostCfg((...address) => {
    createAddressSetter(gameCore)(...address);
    then?.();
  });

/** Chooses a server from the last list again, because the current one may be down. */
export const chooseServer = (gameCore: GameCore) =>
  ITarvel.loadHostCfgFromCache(createAddressSetter(gameCore));

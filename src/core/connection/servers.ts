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
 * Loads the latest server list and chooses a server for the next connection. If the list cannot be loaded, chooses a
 * known server.
 */
export const refreshServers = (gameCore: GameCore, onServerFound?: () => void) =>
  ITarvel.loadHostCfg((...address) => {
    createAddressSetter(gameCore)(...address);
    onServerFound?.();
  });

/** Chooses again from the cached server list because the current server may be down. */
export const chooseServer = (gameCore: GameCore) =>
  ITarvel.loadHostCfgFromCache(createAddressSetter(gameCore));

import { settings } from '#data/settings';
import type { HostFound } from '#network/HostList';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from '../GameCore';

const keep =
  ({ gameMng }: GameCore): HostFound =>
  (...address) => {
    if (!settings.server.TARV_HOST_TEST) gameMng.smartfoxConfig = address;
  };

/** Asks for the newest list of servers: the next connection goes to one of it. There is one in any case. */
export const refreshServers = (gameCore: GameCore, then?: () => void) =>
  ITarvel.loadHostCfg((...address) => {
    keep(gameCore)(...address);
    then?.();
  });

/** Chooses anew from the last list, since a server may be down. */
export const chooseServer = (gameCore: GameCore) => ITarvel.loadHostCfgFromCache(keep(gameCore));

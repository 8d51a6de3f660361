import { UIInfo } from '#data/UIInfo';
import { scenes } from '#engine/scenes';
import type { RezUrideLobbyScene } from './RezUrideLobbyScene';

/** Null while the player is elsewhere. */
export const getCurrentLobby = () =>
  (scenes.current?.getComponentByName(UIInfo.LOBBY_SCENE.name) ?? null) as RezUrideLobbyScene | null;

import { UIInfo } from '#data/UIInfo';
import { scenes } from '#engine/scenes';
import type { RezUrideLobbyScene } from './RezUrideLobbyScene';

/** Returns the lobby scene, or null while another scene is open. */
export const getCurrentLobby = () =>
  (scenes.current?.getComponentByName(UIInfo.LOBBY_SCENE.name) ?? null) as RezUrideLobbyScene | null;

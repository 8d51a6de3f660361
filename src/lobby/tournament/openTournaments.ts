import { UIInfo } from '#data/UIInfo';
import { scenes } from '#engine/scenes';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';

/** For popups over the lobby, whose own panels have to make room. */
export function openTournaments() {
  const lobby = scenes.current?.getComponentByName(UIInfo.LOBBY_SCENE.name) as RezUrideLobbyScene | null;
  lobby?.onTournamentBtnClick();
}

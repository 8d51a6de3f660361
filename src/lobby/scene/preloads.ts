import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefabFiles';
import { scheduleOnce } from '#engine/schedule';
import { IPopUp, type VXPopUpManager } from '#framework/ui/VXPopUpManager';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';

/** After all that opens by itself. */
const LAST = 999;

/** Seconds in which the lobby has the line and the processor for itself: many tap Play now at once. */
const ARRIVAL = 3;

/** What the player may open next, the most likely first. */
const NEXT = [
  ...[UIInfo.GIN_RUMMY_LOBBY_CLASSIC, UIInfo.SETTING, UIInfo.GIN_RUMMY_LOBBY_STRAIGHT],
  ...[UIInfo.GIN_RUMMY_LOBBY_PRIVATE, UIInfo.GIN_RUMMY_TOURNAMENT_LOBBY_VIEW, UIInfo.STORE],
  ...[UIInfo.MYSELF_PLAYER_INFO, UIInfo.GIN_RUMMY_COLLECTION_VIEW, UIInfo.PROMOTION_POPUP],
  ...[UIInfo.GIN_RUMMY_MATCH_TOURNAMENT, UIInfo.FRIENDS_VIEW, UIInfo.GIN_RUMMY_MESSAGE_VIEW],
].filter(({ res }) => hasPrefab(res ?? ''));

function preload(this: VXPopUpManager) {
  for (const entry of NEXT) this.preloadPopUp(entry);
}

/** The queue outlives the lobby: another one may be open when this has its turn. */
function preloadSoon() {
  const popups = IPopUp.getCurPopUpManager();
  if (popups) scheduleOnce(popups, preload, ARRIVAL);
}

/** Views load ahead as soon as nothing else wants to show. */
export function preloadNext(lobby: RezUrideLobbyScene) {
  const { uiMng, lobbyWorkFlow } = lobby.gameCore;
  uiMng.addListener(Command.UI_CMD_CUSTOMIZE_LISTS_COMPLETED, lobby, () =>
    lobbyWorkFlow.addHandlerWorkflow('preloadPopups', LAST, preloadSoon),
  );
}

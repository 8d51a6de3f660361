import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefabFiles';
import { scheduleOnce } from '#engine/schedule';
import { IPopUp, type VXPopUpManager } from '#framework/ui/VXPopUpManager';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';

/** Position in the lobby's queue: after all popups that open automatically. */
const QUEUE_ORDER = 999;

/** Delay in seconds. Many players start a game immediately, and preloading would slow that down. */
const PRELOAD_DELAY_SECONDS = 3;

/** Views that the player may open next, the most likely first. */
const LIKELY_VIEWS = [
  UIInfo.GIN_RUMMY_LOBBY_CLASSIC,
  UIInfo.SETTING,
  UIInfo.GIN_RUMMY_LOBBY_STRAIGHT,
  UIInfo.GIN_RUMMY_LOBBY_PRIVATE,
  UIInfo.GIN_RUMMY_TOURNAMENT_LOBBY_VIEW,
  UIInfo.STORE,
  UIInfo.MYSELF_PLAYER_INFO,
  UIInfo.GIN_RUMMY_COLLECTION_VIEW,
  UIInfo.PROMOTION_POPUP,
  UIInfo.GIN_RUMMY_MATCH_TOURNAMENT,
  UIInfo.FRIENDS_VIEW,
  UIInfo.GIN_RUMMY_MESSAGE_VIEW,
].filter(({ res }) => hasPrefab(res ?? ''));

function preloadViews(this: VXPopUpManager) {
  for (const entry of LIKELY_VIEWS) this.preloadPopUp(entry);
}

/** Preloads views after a delay. Uses the current scene because the lobby that queued the preload may have closed. */
function scheduleViewPreloading() {
  const popUpManager = IPopUp.getCurPopUpManager();
  if (popUpManager) scheduleOnce(popUpManager, preloadViews, PRELOAD_DELAY_SECONDS);
}

/** Preloads the most likely views once no more popups are waiting to open automatically. */
export function queueViewPreloading(lobby: RezUrideLobbyScene) {
  const { uiMng, lobbyWorkFlow } = lobby.gameCore;
  uiMng.addListener(Command.UI_CMD_CUSTOMIZE_LISTS_COMPLETED, lobby, () =>
    lobbyWorkFlow.addHandlerWorkflow('preloadPopups', QUEUE_ORDER, scheduleViewPreloading),
  );
}

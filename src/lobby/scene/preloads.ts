import type { GameCore } from '#core/GameCore';
import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefab';
import { scheduleOnce } from '#engine/schedule';
import type { VXPopUpManager } from '#framework/ui/VXPopUpManager';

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

/** Views load ahead as soon as nothing else wants to show. */
export function preloadNext({ uiMng, lobbyWorkFlow }: GameCore, popups: VXPopUpManager) {
  const preload = () => {
    for (const entry of NEXT) popups.preloadPopUp(entry);
  };
  uiMng.addListener(Command.UI_CMD_CUSTOMIZE_LISTS_COMPLETED, popups, () =>
    lobbyWorkFlow.addHandlerWorkflow('preloadPopups', LAST, () => scheduleOnce(popups, preload, ARRIVAL)),
  );
}

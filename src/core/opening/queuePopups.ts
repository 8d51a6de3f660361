import { UIInfo } from '#data/UIInfo';
import type { Heard } from '#network/protocol/types';
import type { GameCore } from '../GameCore';

/** What the server has for the player opens by itself in the lobby. */
export function queuePopups({ uiMng, lobbyWorkFlow }: GameCore, listener: object) {
  uiMng.addListener('spinvalue', listener, (wheel: Heard<'spinvalue'> & { cmd?: string }) => {
    const entry = UIInfo.GIN_RUMMY_VIP_WHEEL_VIEW;
    if (wheel.cmd || lobbyWorkFlow.GetFlowByUIInfo(entry)) return;
    lobbyWorkFlow.addPushViewWorkflow(entry).args = wheel;
  });

  let isTournamentKnown = false;
  uiMng.addListener('gintour', listener, (tour: Heard<'gintour'>) => {
    if (tour.cmd || isTournamentKnown) return;
    isTournamentKnown = true;
    const isFree = tour.ingame && !tour.joingame && (tour.free ?? 0) > 0;
    // Who is still to learn the game has no use for a tournament.
    if (isFree && !lobbyWorkFlow.GetFlowByUIInfo(UIInfo.GUIDE_BEGIN_POPUP))
      lobbyWorkFlow.addPushViewWorkflow(UIInfo.TOURNAMENT_FREE_TIP);
  });
}

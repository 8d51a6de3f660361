import { UIInfo } from '#data/UIInfo';
import type { GameCore } from '../GameCore';

/** What the server has for the player opens by itself in the lobby. */
export function queuePopups({ uiMng, lobbyWorkFlow }: GameCore, listener: object) {
  uiMng.addAnswerListener('spinvalue', listener, (wheel) => {
    const entry = UIInfo.GIN_RUMMY_VIP_WHEEL_VIEW;
    if (lobbyWorkFlow.GetFlowByUIInfo(entry)) return;
    lobbyWorkFlow.addPushViewWorkflow(entry).args = wheel;
  });

  let isTournamentKnown = false;
  uiMng.addAnswerListener('gintour', listener, (tour) => {
    if (isTournamentKnown) return;
    isTournamentKnown = true;
    const isFree = tour.ingame && !tour.joingame && (tour.free ?? 0) > 0;
    // Who is still to learn the game has no use for a tournament.
    if (isFree && !lobbyWorkFlow.GetFlowByUIInfo(UIInfo.GUIDE_BEGIN_POPUP))
      lobbyWorkFlow.addPushViewWorkflow(UIInfo.TOURNAMENT_FREE_TIP);
  });
}

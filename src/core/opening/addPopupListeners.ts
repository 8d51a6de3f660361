import { UIInfo } from '#data/UIInfo';
import type { GameCore } from '../GameCore';

/** Adds popups to the lobby's queue when the server reports a daily wheel or a free tournament. */
export function addPopupListeners({ uiMng, lobbyWorkFlow }: GameCore, target: object) {
  uiMng.addAnswerListener('spinvalue', target, (wheel) => {
    const wheelEntry = UIInfo.GIN_RUMMY_VIP_WHEEL_VIEW;
    if (lobbyWorkFlow.GetFlowByUIInfo(wheelEntry)) return;
    lobbyWorkFlow.addPushViewWorkflow(wheelEntry).args = wheel;
  });

  let isTournamentKnown = false;
  uiMng.addAnswerListener('gintour', target, (tournament) => {
    if (isTournamentKnown) return;
    isTournamentKnown = true;
    const isFree = tournament.ingame && !tournament.joingame && (tournament.free ?? 0) > 0;
    // New players start with the tutorial, so do not offer them a tournament yet.
    if (isFree && !lobbyWorkFlow.GetFlowByUIInfo(UIInfo.GUIDE_BEGIN_POPUP))
      lobbyWorkFlow.addPushViewWorkflow(UIInfo.TOURNAMENT_FREE_TIP);
  });
}

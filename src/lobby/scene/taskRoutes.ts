import { UIInfo } from '#data/UIInfo';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';
import { openMail } from '../widgets/LobbyEmailBox';

type Route = (lobby: RezUrideLobbyScene) => unknown;

const friends: Route = (lobby) => lobby.onBtnFriendClk();
const mail: Route = ({ gameCore }) => openMail(gameCore);
const classic: Route = (lobby) => lobby.onBtnClassicClk();
const straight: Route = (lobby) => lobby.onBtnStraightClk();
const tournament: Route = (lobby) => lobby.onTournamentBtnClick();

const to = (route: Route, ...tasks: string[]) => Object.fromEntries(tasks.map((task) => [task, route]));

/** Opens the view in which a quest's task can be done. Tasks that can be done anywhere have no entry. */
export const taskRoutes: Partial<Record<string, Route>> = {
  ...to(friends, 'fbInvite', 'coinsGift'),
  ...to(mail, 'receiveCoins', 'receiveCollection'),
  ...to(classic, 'classicMatch', 'classicMatchWin', 'classicTotalBet', 'classicTotalWin', 'classicBet'),
  ...to(classic, 'classicWin', 'classicTotalBetV', 'classicTotalWinV', 'classicBetV', 'classicWinV'),
  ...to(straight, 'rezurideMatch', 'rezurideMatchWin', 'rezurideTotalWin', 'RezUrideWin'),
  ...to(straight, 'rezurideTotalWinV', 'RezUrideWinV'),
  ...to(tournament, 'tournamentJoin', 'tournamentGame', 'tournamentWin'),
  ...to(tournament, 'tournamentRank100', 'tournamentHeart'),
  privateMatch: (lobby) => lobby.onBtnPrivateClk(),
  '50pointsWin0': (lobby) => lobby.onBtnClassicClk(0, 1),
  '100pointsWin0': (lobby) => lobby.onBtnClassicClk(0, 2),
  straightGin: (lobby) => lobby.onBtnClassicClk(1),
  oklahomaGin: (lobby) => lobby.onBtnClassicClk(2),
  diamond: ({ gameCore }) => gameCore.uiMng.openUI(UIInfo.STORE)?.openPageByIndex(2),
  icon: (lobby) => lobby.onBtnProfileTaskClk(),
};

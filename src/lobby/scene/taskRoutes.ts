import { UIInfo } from '#data/UIInfo';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';
import { openMail } from '../widgets/LobbyEmailBox';

type Route = (lobby: RezUrideLobbyScene) => unknown;

const openFriends: Route = (lobby) => lobby.onBtnFriendClk();
const openMailbox: Route = ({ gameCore }) => openMail(gameCore);
const openClassic: Route = (lobby) => lobby.onBtnClassicClk();
const openStraight: Route = (lobby) => lobby.onBtnStraightClk();
const openTournament: Route = (lobby) => lobby.onTournamentBtnClick();

const mapTasksToRoute = (route: Route, ...tasks: string[]) =>
  Object.fromEntries(tasks.map((task) => [task, route]));

/**
 * Functions that open the view where a quest's task can be done, keyed by task. Tasks that can be done anywhere have no
 * entry.
 */
export const taskRoutes: Partial<Record<string, Route>> = {
  ...mapTasksToRoute(openFriends, 'fbInvite', 'coinsGift'),
  ...mapTasksToRoute(openMailbox, 'receiveCoins', 'receiveCollection'),
  ...mapTasksToRoute(
    openClassic,
    'classicMatch',
    'classicMatchWin',
    'classicTotalBet',
    'classicTotalWin',
    'classicBet',
  ),
  ...mapTasksToRoute(
    openClassic,
    'classicWin',
    'classicTotalBetV',
    'classicTotalWinV',
    'classicBetV',
    'classicWinV',
  ),
  ...mapTasksToRoute(openStraight, 'rezurideMatch', 'rezurideMatchWin', 'rezurideTotalWin', 'RezUrideWin'),
  ...mapTasksToRoute(openStraight, 'rezurideTotalWinV', 'RezUrideWinV'),
  ...mapTasksToRoute(openTournament, 'tournamentJoin', 'tournamentGame', 'tournamentWin'),
  ...mapTasksToRoute(openTournament, 'tournamentRank100', 'tournamentHeart'),
  privateMatch: (lobby) => lobby.onBtnPrivateClk(),
  '50pointsWin0': (lobby) => lobby.onBtnClassicClk(0, 1),
  '100pointsWin0': (lobby) => lobby.onBtnClassicClk(0, 2),
  straightGin: (lobby) => lobby.onBtnClassicClk(1),
  oklahomaGin: (lobby) => lobby.onBtnClassicClk(2),
  diamond: ({ gameCore }) => gameCore.uiMng.openUI(UIInfo.STORE)?.openPageByIndex(2),
  icon: (lobby) => lobby.onBtnProfileTaskClk(),
};

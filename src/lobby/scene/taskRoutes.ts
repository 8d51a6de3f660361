import { UIInfo } from '#data/UIInfo';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';
import { openMail } from '../widgets/LobbyEmailBox';

type Route = (lobby: RezUrideLobbyScene) => unknown;

const openFriends: Route = (lobby) => lobby.onBtnFriendClk();
const openMailbox: Route = ({ gameCore }) => openMail(gameCore);
const openClassic: Route = (lobby) => lobby.onBtnClassicClk();
const openStraight: Route = (lobby) => lobby.onBtnStraightClk();
const openTournament: Route = (lobby) => lobby.onTournamentBtnClick();

const createRoutes = (route: Route, ...tasks: string[]) =>
  Object.fromEntries(tasks.map((task) => [task, route]));

/**
 * Functions that open the view where a quest's task can be done, keyed by task. Tasks that can be done anywhere have no
 * entry.
 */
export const taskRoutes: Partial<Record<string, Route>> = {
  ...createRoutes(openFriends, 'fbInvite', 'coinsGift'),
  ...createRoutes(openMailbox, 'receiveCoins', 'receiveCollection'),
  ...createRoutes(
    openClassic,
    'classicMatch',
    'classicMatchWin',
    'classicTotalBet',
    'classicTotalWin',
    'classicBet',
  ),
  ...createRoutes(
    openClassic,
    'classicWin',
    'classicTotalBetV',
    'classicTotalWinV',
    'classicBetV',
    'classicWinV',
  ),
  ...createRoutes(openStraight, 'rezurideMatch', 'rezurideMatchWin', 'rezurideTotalWin', 'RezUrideWin'),
  ...createRoutes(openStraight, 'rezurideTotalWinV', 'RezUrideWinV'),
  ...createRoutes(openTournament, 'tournamentJoin', 'tournamentGame', 'tournamentWin'),
  ...createRoutes(openTournament, 'tournamentRank100', 'tournamentHeart'),
  privateMatch: (lobby) => lobby.onBtnPrivateClk(),
  '50pointsWin0': (lobby) => lobby.onBtnClassicClk(0, 1),
  '100pointsWin0': (lobby) => lobby.onBtnClassicClk(0, 2),
  straightGin: (lobby) => lobby.onBtnClassicClk(1),
  oklahomaGin: (lobby) => lobby.onBtnClassicClk(2),
  diamond: ({ gameCore }) => gameCore.uiMng.openUI(UIInfo.STORE)?.openPageByIndex(2),
  icon: (lobby) => lobby.onBtnProfileTaskClk(),
};

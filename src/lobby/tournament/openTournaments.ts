import { currentLobby } from '../currentLobby';

/** For popups over the lobby, whose own panels have to make room. */
export const openTournaments = () => currentLobby()?.onTournamentBtnClick();

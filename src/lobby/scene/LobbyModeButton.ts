import { BaseComponent } from '#framework/ui/RootComponent';
import { quickStart } from '../match/quickStart';
import { hasGames } from './hasGames';

/** Plays at once, for what the player's coins allow. */
export class LobbyModeButton extends BaseComponent {
  static override readonly className: string = 'LobbyModeButton';

  onButtonClk() {
    const { gameCore } = this;
    // A game that goes on comes first.
    if (gameCore.uiMng.isEnterScene || gameCore.gameMng.openGameScene()) return;
    if (hasGames(gameCore)) quickStart(gameCore, 'QuickStart_Lobby');
  }
}

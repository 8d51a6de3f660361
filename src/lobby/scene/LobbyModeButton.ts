import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import { LocalStorage } from '#framework/util/LocalStorage';
import { quickStart } from '../match/quickStart';
import { hasGames } from './hasGames';

const USED = 'rummy_new';

/** Plays at once, for what the player's coins allow. */
export class LobbyModeButton extends BaseComponent {
  static override readonly className: string = 'LobbyModeButton';

  /** On it until it has been tapped for the first time. */
  newStatus!: Node;

  override initComplete() {
    this.newStatus.active = LocalStorage.getNumber(USED) < 1;
  }

  onButtonClk() {
    const { gameCore } = this;
    LocalStorage.saveLocalData(USED, 1);
    this.newStatus.active = false;
    // A game that goes on comes first.
    if (gameCore.gameMng.openGameScene()) return;
    if (hasGames(gameCore)) quickStart(gameCore, 'QuickStart_Lobby');
  }
}

import { Command } from '#data/Command';
import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import { LocalStorage } from '#framework/util/LocalStorage';
import { startQuickSearch } from '../match/startQuickSearch';

const USED_KEY = 'rummy_new';

/** The "Play now" button. Starts a search at the level that suits the player's coins. */
export class LobbyModeButton extends BaseComponent {
  static override readonly className: string = 'LobbyModeButton';

  /** Marks the button as new until it has been tapped for the first time. */
  newStatus!: Node;

  #isAside = false;

  override initComplete() {
    this.newStatus.active = LocalStorage.getNumber(USED_KEY) < 1;
    const { uiMng } = this.gameCore;
    const { UI_CMD_TOP_POSITION_PROMOTION_LOADED, UI_CMD_TOP_POSITION_PROMOTION_REMOVED } = Command;
    uiMng.addListener(UI_CMD_TOP_POSITION_PROMOTION_LOADED, this, this.#moveAside);
    uiMng.addListener(UI_CMD_TOP_POSITION_PROMOTION_REMOVED, this, this.#moveAside);
  }

  /**
   * Makes room for a promotion, and moves back when the promotion is removed. `offsetX` is negative on the way back.
   */
  #moveAside(offsetX: number) {
    const isAside = offsetX > 0;
    if (isAside === this.#isAside) return;
    this.#isAside = isAside;
    this.node.x += offsetX;
  }

  onButtonClk() {
    const { gameCore } = this;
    LocalStorage.saveLocalData(USED_KEY, 1);
    this.newStatus.active = false;
    // If the player is still in a game, return to its table instead.
    if (!gameCore.gameMng.openGameScene()) startQuickSearch(gameCore, 'QuickStart_Lobby');
  }
}

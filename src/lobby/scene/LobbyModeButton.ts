import { Command } from '#data/Command';
import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import { LocalStorage } from '#framework/util/LocalStorage';
import { quickStart } from '../match/quickStart';

const USED = 'rummy_new';

/** Plays at once, for what the player's coins allow. */
export class LobbyModeButton extends BaseComponent {
  static override readonly className: string = 'LobbyModeButton';

  /** On it until it has been tapped for the first time. */
  newStatus!: Node;

  #isAside = false;

  override initComplete() {
    this.newStatus.active = LocalStorage.getNumber(USED) < 1;
    const { uiMng } = this.gameCore;
    const { UI_CMD_TOP_POSITION_PROMOTION_LOADED, UI_CMD_TOP_POSITION_PROMOTION_REMOVED } = Command;
    uiMng.addListener(UI_CMD_TOP_POSITION_PROMOTION_LOADED, this, this.#giveWay);
    uiMng.addListener(UI_CMD_TOP_POSITION_PROMOTION_REMOVED, this, this.#giveWay);
  }

  /** An offer takes its place, or leaves it again. */
  #giveWay(by: number) {
    if (by > 0 === this.#isAside) return;
    this.#isAside = by > 0;
    this.node.x += by;
  }

  onButtonClk() {
    const { gameCore } = this;
    LocalStorage.saveLocalData(USED, 1);
    this.newStatus.active = false;
    // A game that goes on comes first.
    if (!gameCore.gameMng.openGameScene()) quickStart(gameCore, 'QuickStart_Lobby');
  }
}

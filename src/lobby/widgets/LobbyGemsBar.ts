import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import type { Money } from '#framework/pieces/money';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

/** The player's diamonds, and the way to more of them. */
export class LobbyGemsBar extends BaseComponent {
  static override readonly className: string = 'LobbyGemsBar';

  balance!: Money;

  override initComplete() {
    this.refresh();
    const { uiMng } = this.gameCore;
    for (const change of [Command.UI_CMD_GEMS_CHANGE, Command.UI_CMD_USER_INFO_GOTTEN])
      uiMng.addListener(change, this, this.refresh);
  }

  refresh() {
    this.balance.amount = ITarvel.getCurPlayer()?.trProfile.nGems ?? 0;
  }

  onStoreBtnClk() {
    this.gameCore.uiMng.openUI(UIInfo.STORE);
  }
}

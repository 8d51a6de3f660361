import type { BalanceChange } from '#core/GameCore';
import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import type { Money } from '#framework/pieces/money';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

/** The player's coins, and the way to more of them. */
export class LobbyCreditBar extends BaseComponent {
  static override readonly className: string = 'LobbyCreditBar';

  balance!: Money;

  override initComplete() {
    this.balance.amount = ITarvel.getCurPlayer()?.trProfile.nChips ?? 0;
    this.gameCore.uiMng.addListener(Command.UI_CMD_CHIPS_CHANGE, this, this.onChange);
  }

  onChange({ final }: BalanceChange) {
    this.balance.amount = final;
  }

  onStoreBtnClk() {
    this.gameCore.uiMng.openUI(UIInfo.STORE);
  }
}

import { CURRENCY_KIND } from '#core/GameCore';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';

/** Sells tokens, the currency for games against the computer, and offers a few for free. */
export class RezUrideTokenStoreView extends BaseUI {
  static override readonly className: string = 'RezUrideTokenStoreView';

  balance!: Money;

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.balances.showBalance(CURRENCY_KIND.TOKENS, this.balance);
  }
}

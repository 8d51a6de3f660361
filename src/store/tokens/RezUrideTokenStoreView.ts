import { CURRENCY_KIND } from '#core/GameCore';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import { showBalance } from '../showBalance';

/** Tokens for money, and some for nothing. Only training needs them. */
export class RezUrideTokenStoreView extends BaseUI {
  static override readonly className: string = 'RezUrideTokenStoreView';

  balance!: Money;

  override initComplete() {
    super.initComplete();
    showBalance(this, this.balance, CURRENCY_KIND.TOKENS);
  }
}

import { CURRENCY_KIND } from '#core/GameCore';
import { Command } from '#data/Command';
import type { Node } from '#engine/node';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import { showBalance } from '../showBalance';

/** Tokens for money, and some for nothing. Only training needs them. */
export class RezUrideTokenStoreView extends BaseUI {
  static override readonly className: string = 'RezUrideTokenStoreView';

  balance!: Money;
  packs!: Node;
  /** A card for each pack that has a price. */
  makeCards!: () => readonly Node[];

  override initComplete() {
    super.initComplete();
    showBalance(this, this.balance, CURRENCY_KIND.TOKENS);
    this.#showPacks();
    // The apps' stores take a while to name their prices.
    this.gameCore.uiMng.addListener(Command.UI_CMD_GET_SKU_DETAILS, this, this.#showPacks);
    this.gameCore.gameMng.getNativeSkuDetails();
  }

  #showPacks() {
    if (!this.packs.children.length) this.packs.add(...this.makeCards());
  }
}

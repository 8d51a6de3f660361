import { CURRENCY_KIND } from '#core/GameCore';
import type { Pack } from '#core/money/packs';
import type { Offer } from '#core/money/Wallet';
import { Command } from '#data/Command';
import { GameData } from '#data/GameData';
import type { Node } from '#engine/node';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import type { RezUrideStoreItem } from '../RezUrideStoreItem';

/** Whoever lacks coins or diamonds for something gets them on the spot. */
export class ChipsNotEnoughTwoItem extends BaseUI {
  static override readonly className: string = 'ChipsNotEnoughTwoItem';

  kind = CURRENCY_KIND.COINS;
  /** Asks him to buy; with an amount, the other one says what he needs. */
  subTitle1!: Node;
  subTitle2!: Node;
  chipsNeed!: Money;
  balance!: Money;
  offers!: Node;
  /** Stands in their place. */
  nothing!: Node;
  /** Puts the cards of the packs side by side. */
  makeCards!: (packs: readonly Pack[]) => readonly RezUrideStoreItem[];

  #shown = '';

  /** Comes again when he needs something else, or when the app's store has named its prices. */
  override setInitData({ products, needed }: Offer) {
    this.subTitle1.active = needed === null;
    this.subTitle2.active = needed !== null;
    this.chipsNeed.amount = needed ?? 0;
    this.nothing.active = !products.length;
    // A card that has just sold something stays.
    const shown = products.map(({ id, price }) => id + price).join();
    if (shown === this.#shown) return;
    this.#shown = shown;
    this.offers.removeAllChildren();
    for (const card of this.makeCards([...new Set(products)])) {
      card.place = GameData.PRE_BUY_P_CHIPS_NOT_ENOUGH;
      card.onSold = () => this.closeUI();
      this.offers.addChild(card.node);
    }
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.balances.show(this.kind, this.balance);
  }

  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng } = this.gameCore;
    super.closeUI(isSoundOn);
    // Whoever still cannot pay for the next game leaves the table. Diamonds do not matter there.
    if (this.kind === CURRENCY_KIND.COINS) uiMng.dispatch(Command.UI_CMD_CLOSE_CHIPS_NOT_ENOUGH);
  }
}

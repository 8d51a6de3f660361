import { ask } from '#core/ask';
import type { Node } from '#engine/node';
import type { PriceButton } from '#framework/pieces/buttons';
import { BaseComponent } from '#framework/ui/RootComponent';

/** By the kind of item: what asks for it, and where the server's price stands. */
const KINDS = {
  1: { command: 'privateexhange', prices: 'privateRoomUnlockConfig' },
  2: { command: 'autosortexhange', prices: 'autoSortUnlockConfig' },
  5: { command: 'showcardsexhange', prices: 'discardUnlockConfig' },
} as const;

/** Something that is the player's for some days, for diamonds. */
export class RezUrideStoreItemsItem extends BaseComponent {
  static override readonly className: string = 'RezUrideStoreItemsItem';

  type!: keyof typeof KINDS;
  /** The server's number for the exchange. */
  exchangeId = 0;
  button!: PriceButton;
  /** Takes the place of the button on what can be had for life, once it is. */
  purchased: Node | null = null;

  override initComplete() {
    const offer = this.#offer;
    // What the server does not know it does not sell.
    this.button.interactable = offer !== undefined;
    if (offer) this.button.price = offer.price;
  }

  /** Nobody buys what is his for ever. */
  showAsOwned() {
    this.button.interactable = false;
    if (!this.purchased) return;
    this.button.node.active = false;
    this.purchased.active = true;
  }

  get #offer() {
    return this.gameCore.gameMng.tables[KINDS[this.type].prices][this.exchangeId];
  }

  onBuyByDiamonds() {
    const offer = this.#offer;
    if (offer && this.gameCore.gameMng.hasEnoughDiamond(offer.price))
      ask(this.button, KINDS[this.type].command, { i: this.exchangeId });
  }
}

import { sendFromButton } from '#core/requests';
import { formatDays } from '#core/rewards/prizes';
import { runtime } from '#data/Config';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { PriceButton } from '#framework/pieces/buttons';
import { BaseComponent } from '#framework/ui/RootComponent';
import { animateOpening } from '#framework/ui/popupAnimations';

/**
 * Sells access to private tables for a number of days, paid in diamonds. In instant games, the last offer is a video
 * instead.
 */
export class PrivateOffers extends BaseComponent {
  static override readonly className: string = 'PrivateOffers';

  blackBg!: Node;
  popupBg!: Node;
  /** The offers, sorted by their ids on the server, which start at 1. */
  offers!: { card: Node; daysLabel: Label; button: PriceButton }[];
  videoCard!: Node;

  override initComplete() {
    this.offers.forEach(({ daysLabel, button }, index) => {
      const offer = this.#getOffer(index + 1);
      if (!offer) return;
      button.price = offer.price;
      daysLabel.string = formatDays(offer.days);
    });
    this.videoCard.active = runtime.isInstantGame;
    this.offers.at(-1)!.card.active = !runtime.isInstantGame;
  }

  open() {
    this.node.active = true;
    animateOpening(this);
    this.gameCore.gameMng.playAudioEffect('popup');
  }

  close() {
    if (this.node.active) this.gameCore.gameMng.playAudioEffect('popup');
    this.node.active = false;
  }

  #getOffer(offerId: number) {
    return this.gameCore.gameMng.catalog.privateRoomUnlockConfig[offerId];
  }

  onBuyPrivateBtnClk(offerId: number) {
    const offer = this.#getOffer(offerId);
    const { button } = this.offers[offerId - 1]!;
    if (offer && this.gameCore.gameMng.hasEnoughDiamond(offer.price))
      sendFromButton(button, 'privateexhange', { i: offerId });
  }
}

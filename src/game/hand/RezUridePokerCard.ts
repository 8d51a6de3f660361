import type { ClientCardId } from '#data/cards';
import { Component } from '#engine/component';
import { make, type NodeProps } from '#engine/node';
import type { Picture } from '#engine/picture';
import { picture } from '#framework/pieces/picture';
import { getCardPicture } from './getCardPicture';

/** A card as it lies in the player's hand. Everywhere else it is scaled. */
export const CARD = { width: 132, height: 184 };

/** The first, second and third meld of a hand. */
const BARS = [0, 0xf59a1b, 0x2a8be8, 0xe4568f];
const BAR_HEIGHT = 14;

/** What is out of play lies in the shade. */
const SHADE = 0x8a80b8;
const WHITE = 0xffffff;

/**
 * One drawn card: its face or back, the bar of its meld, and the mark of the card just drawn.
 *
 *   const card = pokerCard({ x: 40, scale: 0.7 });
 *   card.show(id);
 *   card.setCardGroupColorIndex(1);
 */
export class RezUridePokerCard extends Component {
  static override readonly className: string = 'RezUridePokerCard';

  /** That of its owner, where the card is known to be another's: some come with a deck of their own. */
  cardBackId: number | undefined;
  cardSprite!: Picture;
  groupBar!: Picture;
  drawMask!: Picture;

  /** The face of a card, or the back without one. */
  show(card: ClientCardId | null) {
    this.cardSprite.frame = getCardPicture(card, this.cardBackId);
  }

  /** 0 takes the bar away. */
  setCardGroupColorIndex(index: number) {
    this.groupBar.node.active = index > 0;
    this.groupBar.node.color = BARS[index] ?? 0;
  }

  set isGrey(isGrey: boolean) {
    this.cardSprite.node.color = isGrey ? SHADE : WHITE;
  }
}

export function pokerCard(props?: NodeProps): RezUridePokerCard {
  const card = make(RezUridePokerCard, { ...CARD, ...props });
  card.node.add(
    (card.drawMask = picture('kit/card-target', { ...CARD, active: false })),
    (card.cardSprite = picture('card/back', CARD)),
    (card.groupBar = picture('white', {
      width: CARD.width,
      height: BAR_HEIGHT,
      y: 24 - CARD.height / 2,
      active: false,
    })),
  );
  return card;
}

import { Component } from '#engine/component';
import { loader2 } from '#framework/loader/VXLoader2';

const NUMBERS = ['2', '3', '4', '5', '6', '7', '8', '9', '10'];
const SUITS = ['red_diamond', 'black_club', 'red_heart', 'black_spade'];

/** Loads the pictures of a deck's cards. Each picture can then be looked up by its card's id. */
export class CardFrameCache extends Component {
  static override readonly className: string = 'CardFrameCache';

  protected readonly path: string = 'Common/pokers/';
  protected readonly ranks: readonly string[] = [...NUMBERS, 'J', 'Q', 'K', 'A'];
  cardBGFrame = 'card/back';
  cardJokerFrame = 'card/joker';
  /** Paths of the loaded pictures, indexed by card id: 4 × rank + suit. */
  readonly arrCardFrame: string[] = [];

  override onLoad() {
    this.ranks.forEach((rank, rankIndex) =>
      SUITS.forEach((suit, suitIndex) => {
        const file = `${this.path}${rank}_${suit}.png`;
        loader2.loadRes(file, 'picture', (error) => {
          if (!error) this.arrCardFrame[4 * rankIndex + suitIndex] = file;
        });
      }),
    );
  }

  /** Returns the path of a card's picture, or of the card back if the picture has not been loaded. */
  getCardFrameWithID(cardId: number) {
    return this.arrCardFrame[cardId] ?? this.cardBGFrame;
  }

  getJokerFrame() {
    return this.cardJokerFrame;
  }
}

const JOKER = 52;

/** Pictures of a deck that starts with the ace and has a joker. */
export class RCardFrameCache extends CardFrameCache {
  static override readonly className: string = 'RCardFrameCache';

  protected override readonly path = 'resources/RummyScene/RPoker/R_';
  protected override readonly ranks = ['A', ...NUMBERS, 'J', 'Q', 'K'];
  leftCardBGFrame = 'card/back';

  override getCardFrameWithID(cardId: number) {
    return cardId === JOKER ? this.cardJokerFrame : super.getCardFrameWithID(cardId);
  }
}

export class IconFrameCache extends Component {
  static override readonly className: string = 'IconFrameCache';

  arrIconFrame: readonly string[] = [];

  getIconFrameWithID(iconId: number) {
    return this.arrIconFrame[iconId] ?? null;
  }
}

import { getCollectionBookId, getCollectionFrameWithID } from '#core/collections';
import { UIInfo } from '#data/UIInfo';
import { call, delay, runAction, scaleTo, stopActions } from '#engine/actions';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import { MISSING_CARD_COLOR, countNeededCopies, type AlbumCard } from './cards';

const ORANGE_RED = 0xff7a5c;
const WHITE = 0xffffff;
const HALF_TURN_SECONDS = 0.1;

/** An album card with its number of copies, and stars that show how rare it is. */
export class RezUrideCollectionItem extends BaseComponent {
  static override readonly className: string = 'RezUrideCollectionItem';

  Bg!: Picture;
  Icon!: Picture;
  back!: Picture;
  starPanel!: Picture;
  countLabel!: Label;
  countPanel!: Node;
  /** Whether a tap on the card opens its details. */
  hasDetails = false;
  card: AlbumCard | null = null;

  show(card: AlbumCard) {
    const { record, isHidden = false } = card;
    const bookId = getCollectionBookId(record.id);
    this.card = card;
    // This line also starts loading the book's other pictures, which are used below.
    this.Icon.frame = getCollectionFrameWithID(record.id);
    this.Bg.frame = `collection/pocket-${bookId}`;
    this.back.frame = `collection/back-${bookId}`;
    this.Icon.node.color = record.gets ? WHITE : MISSING_CARD_COLOR;
    this.starPanel.frame = record.star ? `collection/stars-${record.star}` : '';
    this.showCount(record.gets, countNeededCopies(card));
    stopActions(this.node);
    this.node.setScale(1);
    this.#showSide(!isHidden);
  }

  /** Shows the number of copies, in red if the player has fewer than needed. */
  showCount(count: number, neededCount: number) {
    this.countLabel.string = neededCount ? `${count}/${neededCount}` : String(count);
    this.countLabel.node.color = count >= neededCount ? WHITE : ORANGE_RED;
  }

  #showSide(isFaceUp: boolean) {
    this.back.node.active = !isFaceUp;
    for (const node of [this.Icon.node, this.starPanel.node, this.countPanel]) node.active = isFaceUp;
  }

  /** Turns a hidden card face up after a delay. */
  turnFaceUp(delaySeconds: number) {
    const { card, node } = this;
    if (!card?.isHidden) return;
    card.isHidden = false;
    runAction(
      node,
      delay(delaySeconds),
      scaleTo(HALF_TURN_SECONDS, 0.01, 1),
      call(() => this.#showSide(true)),
      scaleTo(HALF_TURN_SECONDS, 1, 1),
    );
  }

  onDetailBtnClk() {
    const { card, gameCore } = this;
    if (this.hasDetails && card && !card.isHidden)
      gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_COLLECTION_DETAIL_VIEW, null, false, card.record.id);
  }
}

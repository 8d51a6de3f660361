import { Command } from '#data/Command';
import { delay, forever, rotateBy, rotateTo, runAction } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Node } from '#engine/node';
import { BaseUI } from '#framework/ui/BaseUI';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';

const TURN = 10;
const SPREADING = 0.35;

/** Tells of a book of the album that can be opened only for some weeks. */
export abstract class SeasonBookView extends BaseUI {
  static override readonly className: string = 'SeasonBookView';

  protected abstract readonly bookId: number;
  /** Where the device keeps how often each player has seen it. */
  protected abstract readonly counter: string;
  /** They turn against each other. */
  lights: readonly Node[] = [];
  /** They lie behind the book until it has come, and spread around it. */
  cards: readonly Node[] = [];

  override initComplete() {
    super.initComplete();
    this.lights.forEach((light, index) => runAction(light, forever(rotateBy(TURN, index % 2 ? -180 : 180))));
    for (const card of this.cards) {
      const { angle } = card;
      card.angle = 0;
      runAction(card, delay(SPREADING), rotateTo(SPREADING, angle, backOut));
    }
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    const key = `${this.counter}${player.userId}`;
    LocalStorage.saveLocalData(key, LocalStorage.getNumber(key) + 1);
  }

  /** The lobby opens it, and then the album. */
  onUnlockBtnClk() {
    this.gameCore.uiMng.dispatch(Command.UI_CMD_UNLOCK_BOOK_IN_LOBBY, this.bookId);
    this.closeUI();
  }
}

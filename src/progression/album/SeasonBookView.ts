import { Command } from '#data/Command';
import { delay, repeatForever, rotateBy, rotateTo, runAction } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Node } from '#engine/node';
import { BaseUI } from '#framework/ui/BaseUI';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';

const TURN_SECONDS = 10;
const FAN_OUT_SECONDS = 0.35;

/** Announces an album book that players can unlock only during its season, such as around Halloween. */
export abstract class SeasonBookView extends BaseUI {
  static override readonly className: string = 'SeasonBookView';

  protected abstract readonly bookId: number;
  /** Storage key for how often a player has seen this view. The player's id is appended to it. */
  protected abstract readonly viewCountKey: string;
  /** Rotating light pictures. Neighbouring pictures turn in opposite directions. */
  rotatingLights: readonly Node[] = [];
  /** Cards behind the book. They fan out shortly after the view has opened. */
  cards: readonly Node[] = [];

  override initComplete() {
    super.initComplete();
    this.rotatingLights.forEach((light, index) =>
      runAction(light, repeatForever(rotateBy(TURN_SECONDS, index % 2 ? -180 : 180))),
    );
    for (const card of this.cards) {
      const { angle } = card;
      card.angle = 0;
      runAction(card, delay(FAN_OUT_SECONDS), rotateTo(FAN_OUT_SECONDS, angle, backOut));
    }
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    const key = `${this.viewCountKey}${player.userId}`;
    LocalStorage.saveLocalData(key, LocalStorage.getNumber(key) + 1);
  }

  /** The lobby unlocks the book with an animation and then opens the album. */
  onUnlockBtnClk() {
    this.gameCore.uiMng.dispatch(Command.UI_CMD_UNLOCK_BOOK_IN_LOBBY, this.bookId);
    this.closeUI();
  }
}

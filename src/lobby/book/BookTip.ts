import { call, delay, hide, runAction, scaleTo, stopActions } from '#engine/actions';
import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';

const MOVE_SECONDS = 0.15;
const VISIBLE_SECONDS = 5;

/** A speech bubble beside the album's book. Explains why the book is locked, or offers to unlock it. */
export class BookTip extends Component {
  static override readonly className: string = 'BookTip';

  label!: Label;
  btnUnlock!: Button;

  /**
   * Shows text in the bubble. Returns false if the same text is already visible. An explanation disappears after
   * `VISIBLE_SECONDS` seconds, but an offer to unlock the book stays.
   */
  show(text: string, hasUnlockButton = false): boolean {
    const { node } = this;
    const isAlreadyShown = node.active && this.label.string === text;
    this.label.string = text;
    this.btnUnlock.node.active = hasUnlockButton;
    node.active = true;
    stopActions(node);
    if (!isAlreadyShown) node.scale = 0.01;
    runAction(
      node,
      scaleTo(MOVE_SECONDS, 1, 1, backOut),
      ...(hasUnlockButton ? [] : [delay(VISIBLE_SECONDS), call(() => this.hide())]),
    );
    return !isAlreadyShown;
  }

  hide() {
    if (!this.node.active) return;
    stopActions(this.node);
    runAction(this.node, scaleTo(MOVE_SECONDS, 0.01), hide());
  }
}

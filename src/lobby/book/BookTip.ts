import { call, delay, hide, runAction, scaleTo, stopActions } from '#engine/actions';
import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';

const MOVE = 0.15;
const STAY = 5;

/** Says beside the book why it stays closed, or offers to open it. */
export class BookTip extends Component {
  static override readonly className: string = 'BookTip';

  label!: Label;
  btnUnlock!: Button;

  /** An offer stays until the player does something else. Answers whether the tip was not there yet. */
  show(string: string, isOffer = false): boolean {
    const { node } = this;
    const isThere = node.active && this.label.string === string;
    this.label.string = string;
    this.btnUnlock.node.active = isOffer;
    node.active = true;
    stopActions(node);
    if (!isThere) node.scale = 0.01;
    runAction(node, scaleTo(MOVE, 1, 1, backOut), ...(isOffer ? [] : [delay(STAY), call(() => this.hide())]));
    return !isThere;
  }

  hide() {
    if (!this.node.active) return;
    stopActions(this.node);
    runAction(this.node, scaleTo(MOVE, 0.01), hide());
  }
}

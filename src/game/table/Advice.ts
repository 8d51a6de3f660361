import { delay, hide, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';

/** Tells the player what he may do now, and why something did not work. */
export class Advice extends Component {
  static override readonly className: string = 'Advice';

  hintBg!: Picture;
  lblHint!: Label;
  tip!: Node;
  lblTip!: Label;

  set hint(text: string) {
    this.lblHint.string = text;
    this.hintBg.node.active = text !== '';
  }

  /** His time runs out. */
  set isUrgent(isUrgent: boolean) {
    this.hintBg.frame = isUrgent ? 'kit/hint-urgent' : 'kit/hint';
  }

  showTip(text: string, seconds = 2) {
    this.lblTip.string = text;
    // No larger than it must be, since the piles lie behind it; it grows upwards from the hint.
    const { width, height } = this.lblTip.node;
    this.tip.y += (height + 22 - this.tip.height) / 2;
    this.tip.setSize(width + 56, height + 22);
    stopActions(this.tip);
    if (!this.tip.active) Object.assign(this.tip, { active: true, scale: 0 });
    runAction(this.tip, scaleTo(0.15, 1), delay(seconds), scaleTo(0.15, 0), hide());
  }

  hideTip() {
    this.tip.active = false;
  }
}

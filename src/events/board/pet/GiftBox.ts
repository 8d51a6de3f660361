import { textColors } from '#art/theme';
import { runAction, scaleTo } from '#engine/actions';
import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { Skeleton } from '#engine/skeleton/skeleton';

/** A gift that the player can open after hatching a certain number of dragons. */
export class GiftBox extends Component {
  static override readonly className: string = 'GiftBox';

  requiredDragons = 0;
  button!: Button;
  spine!: Skeleton;
  tag!: Picture;
  countLabel!: Label;
  checkMark!: Node;

  show(dragonCount: number, isOpened: boolean) {
    this.tag.node.active = !isOpened;
    this.checkMark.active = isOpened;
    const isReady = dragonCount >= this.requiredDragons;
    const closedAnimation = isReady ? 'ready' : 'shut';
    this.spine.play(isOpened ? 'empty' : closedAnimation, true);
    this.tag.frame = isReady ? 'kit/tag-gold' : 'kit/tag-violet';
    this.countLabel.style = {
      ...this.countLabel.style,
      color: isReady ? textColors.onGold : textColors.plain,
    };
    this.countLabel.string = `${Math.min(dragonCount, this.requiredDragons)}/${this.requiredDragons}`;
  }

  open() {
    this.tag.node.active = false;
    this.checkMark.active = true;
    this.checkMark.scale = 0;
    runAction(this.checkMark, scaleTo(0.25, 1, 1, backOut));
    this.spine.play('opening');
    this.spine.queue('empty', true);
  }
}

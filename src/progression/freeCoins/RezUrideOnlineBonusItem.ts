import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { BaseComponent } from '#framework/ui/RootComponent';

const LATER_STEP_SCALE = 0.8;

/** A row in the list of online bonuses: the coins, and how long the player has to wait for them. */
export class RezUrideOnlineBonusItem extends BaseComponent {
  static override readonly className: string = 'RezUrideOnlineBonusItem';

  background!: Picture;
  /** Picture of a clock beside the time. */
  catPanel!: Picture;
  catCountdownLabel!: Label;
  bonusLabel!: Label;
  claimedNode!: Node;

  show(state: 'claimed' | 'current' | 'later') {
    const isClaimed = state === 'claimed';
    this.background.frame = state === 'current' ? 'kit/row-chosen' : 'kit/row';
    this.catPanel.node.scale = state === 'current' ? 1 : LATER_STEP_SCALE;
    this.catPanel.node.active = this.catCountdownLabel.node.active = !isClaimed;
    this.claimedNode.active = isClaimed;
    this.node.opacity = isClaimed ? 170 : 255;
  }
}

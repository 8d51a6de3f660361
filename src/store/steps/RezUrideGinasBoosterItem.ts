import type { Label } from '#engine/label';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { ScrollUpLabel2 } from '#framework/widgets/labels';
import { boosted, IN_FULL } from './rewards';
import { StepCard } from './StepCard';

/** A pack of coins that grows with the booster's rank. */
export class RezUrideGinasBoosterItem extends StepCard {
  static override readonly className: string = 'RezUrideGinasBoosterItem';

  multLabel!: Label;
  prizeLabel!: ScrollUpLabel2;
  /** Light up when the prize grows. */
  upSpine!: Skeleton;
  #mult: number | null = null;

  /** `badge` names the rank. */
  setMult(mult: number, badge: string) {
    const coins = this.step?.passReward[1]?.value;
    if (coins) {
      const prize = boosted(coins, mult);
      this.prizeLabel.boundary = IN_FULL;
      if (this.#mult === null) this.prizeLabel.initNumber(prize);
      else this.prizeLabel.endNumber = prize;
    }
    this.#mult = mult;
    this.multLabel.string = badge;
  }

  showRankUp() {
    this.upSpine.node.active = true;
    this.upSpine.play('animation');
  }
}

import type { Label } from '#engine/label';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { ScrollUpLabel2 } from '#framework/widgets/labels';
import { applyBonus, FULL_AMOUNT_LIMIT } from './stepRewards';
import { StepCard } from './StepCard';

/** A pack of coins that contains more coins at higher ranks. */
export class RezUrideGinasBoosterItem extends StepCard {
  static override readonly className: string = 'RezUrideGinasBoosterItem';

  multLabel!: Label;
  prizeLabel!: ScrollUpLabel2;
  /** Light that shines when the number of coins goes up. */
  upSpine!: Skeleton;
  #bonusPercentage: number | null = null;

  /** Updates the bonus in percent and the number of coins. `bonusText` is the bonus as text, such as "x2.5". */
  setMult(bonusPercentage: number, bonusText: string) {
    const coins = this.step?.passReward[1]?.value;
    if (coins) {
      const increasedCoins = applyBonus(coins, bonusPercentage);
      this.prizeLabel.boundary = FULL_AMOUNT_LIMIT;
      if (this.#bonusPercentage === null) this.prizeLabel.initNumber(increasedCoins);
      else this.prizeLabel.endNumber = increasedCoins;
    }
    this.#bonusPercentage = bonusPercentage;
    this.multLabel.string = bonusText;
  }

  playRankUpAnimation() {
    this.upSpine.node.active = true;
    this.upSpine.play('animation');
  }
}

import type { Label } from '#engine/label';
import { AdFreeChipsPopUp } from './AdFreeChipsPopUp';

/** Shows how many coins the player has received for a video, and offers another video. */
export class AdBonusPopUp extends AdFreeChipsPopUp {
  static override readonly className: string = 'AdBonusPopUp';

  amountLabel!: Label;

  setAdBonusAmount(coins: number) {
    this.amountLabel.string = String(coins);
  }
}

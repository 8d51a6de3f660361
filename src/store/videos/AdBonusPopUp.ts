import type { Label } from '#engine/label';
import { AdFreeChipsPopUp } from './AdFreeChipsPopUp';

/** Shows how many coins a video has brought, and offers the next video. */
export class AdBonusPopUp extends AdFreeChipsPopUp {
  static override readonly className: string = 'AdBonusPopUp';

  amountLabel!: Label;

  setAdBonusAmount(added: number) {
    this.amountLabel.string = String(added);
  }
}

import type { Label } from '#engine/label';
import { AdFreeChipsPopUp } from './AdFreeChipsPopUp';

/** What a video has brought, and the next one. */
export class AdBonusPopUp extends AdFreeChipsPopUp {
  static override readonly className: string = 'AdBonusPopUp';

  amountLabel!: Label;

  setAdBonusAmount(added: number) {
    this.amountLabel.string = String(added);
  }
}

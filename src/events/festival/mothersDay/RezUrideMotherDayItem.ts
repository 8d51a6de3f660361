import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import { Station } from '#events/festival/Stations';

/** A station of the Mother's Day event: a basket for apples, or a gift box that costs carnations. */
export class RezUrideMotherDayItem extends Station {
  static override readonly className: string = 'RezUrideMotherDayItem';

  claimBtn!: Button;
  /** The price. For apples, this includes how many the player has, for example "5/20". */
  unlockCountLabel!: Label;
}

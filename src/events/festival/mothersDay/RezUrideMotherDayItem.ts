import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import { Station } from '#events/festival/Stations';

/** A basket for apples, or a box for carnations. */
export class RezUrideMotherDayItem extends Station {
  static override readonly className: string = 'RezUrideMotherDayItem';

  claimBtn!: Button;
  /** What it takes, or how much of that is there. */
  unlockCountLabel!: Label;
}

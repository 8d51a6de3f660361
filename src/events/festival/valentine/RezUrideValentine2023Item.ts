import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { Station } from '#events/festival/Stations';

/** A bouquet: in bud until the word is complete, and under glass until it is its turn. */
export class RezUrideValentine2023Item extends Station {
  static override readonly className: string = 'RezUrideValentine2023Item';

  claimBtn!: Button;
  unlockCountLabel!: Label;
  /** Shows that it is in bloom. */
  rewardIcon!: Node;
  blooming = '';
}

import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { Station } from '#events/festival/Stations';

/**
 * A bouquet in the Valentine's Day event. It is under glass while locked, then in bud, and blooms once the player has
 * collected all letters of the word LOVE.
 */
export class RezUrideValentine2023Item extends Station {
  static override readonly className: string = 'RezUrideValentine2023Item';

  claimBtn!: Button;
  unlockCountLabel!: Label;
  /** Check mark on a bouquet that has bloomed. */
  rewardIcon!: Node;
  bloomAnimation = '';
}

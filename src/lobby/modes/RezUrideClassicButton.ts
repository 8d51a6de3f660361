import type { ServerTables } from '#core/ServerTables';
import { LevelCard } from './LevelCard';
import { writeRange } from './stakes';

/** A level of the classic rooms. Its stake is a range: who wants to name it himself opens a table of his own. */
export class RezUrideClassicButton extends LevelCard {
  static override readonly className: string = 'RezUrideClassicButton';

  gtype = 1;
  roomLv = 1;

  /** Answers whether the server has this level. */
  initButton(levels?: ServerTables['ginRoomLevelConfig'][number]): boolean {
    const level = levels?.[this.gtype]?.[this.roomLv];
    this.rates.initCollectionRate(this.roomLv);
    if (level) this.values[0]!.string = writeRange(level.betmin, level.betmax);
    return !!level;
  }
}

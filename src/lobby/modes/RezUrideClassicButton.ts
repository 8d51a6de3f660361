import type { ServerTables } from '#core/ServerTables';
import { GameUtils } from '#framework/util/GameUtils';
import { LevelCard } from './LevelCard';

const write = (amount: number) => GameUtils.formatNumberWithRulesWithK(amount, 1_000_000);

/** A level of the classic rooms. Its stake is a range: who wants to name it himself opens a table of his own. */
export class RezUrideClassicButton extends LevelCard {
  static override readonly className: string = 'RezUrideClassicButton';

  gtype = 1;
  roomLv = 1;

  /** Answers whether the server has this level. */
  initButton(levels?: ServerTables['ginRoomLevelConfig'][number]): boolean {
    const level = levels?.[this.gtype]?.[this.roomLv];
    this.rates.initCollectionRate(this.roomLv);
    if (level) this.values[0]!.string = `${write(level.betmin)}-${write(level.betmax)}`;
    return !!level;
  }
}

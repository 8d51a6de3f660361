import { call, delay, moveTo, runAction } from '#engine/actions';
import { quadInOut } from '#engine/easing';
import type { BoxPrize, Draw } from '#events/festival/PickBoxView';
import { MothersDayRewardView, OPENING } from './MothersDayRewardView';

/** The colours of the four gift boxes: their skeleton's animations, and the scissors that open them. */
const COLOURS = [
  { shut: 'GREEN', scissors: 'green' },
  { shut: 'BULE', scissors: 'blue' },
  { shut: 'RED', scissors: 'red' },
  { shut: 'PURSE', scissors: 'violet' },
];

/** One of the boxes may hold the scissors for the next gift box. */
export class RezUrideMotherDayOldRewardView extends MothersDayRewardView<'claimmotherdayV2'> {
  static override readonly className: string = 'RezUrideMotherDayOldRewardView';

  protected override readonly commands = { claim: 'claimmotherdayV2', profile: 'motherdayV2' } as const;

  protected override get token() {
    return `flower-shop/scissors-${COLOURS[this.level - 1]!.scissors}`;
  }

  override initComplete() {
    super.initComplete();
    const { shut } = COLOURS[this.level - 1]!;
    for (const [index, box] of this.pickBoxes.entries()) {
      box.boxSpine.play(shut, true);
      box.boxSpine.advance(2.25 - 0.75 * index);
      box.opening = `${shut}2`;
    }
  }

  /** The last scissors open the box in which they were found. */
  protected override present(draw: Draw<BoxPrize>) {
    if (!(this.isLast && draw.won.isToken)) return super.present(draw);
    const box = this.picked!;
    box.node.zOrder = 9;
    runAction(
      box.node,
      delay(0.2),
      moveTo(1, 0, 0, quadInOut),
      call(() => box.open()),
      delay(OPENING),
      call(() => this.showBigWin()),
    );
  }

  protected override flyToken() {
    this.flyToStation(
      this.level + 1,
      () => {},
      delay(0.01),
      call(() => this.closeUI()),
    );
  }
}

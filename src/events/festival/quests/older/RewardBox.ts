import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { toPrize } from '#core/rewards/prizes';
import type { QuestGroup } from '#model/events/XmasProfile';

const FIRST_THING = 5;
const IN_DAYS = [3, 4];

/** What a quest pays, and by its stars how hard it is. */
export class RewardBox extends Component {
  static override readonly className: string = 'RewardBox';

  picture!: Picture;
  /** How much there is of each reward; things are only shown. */
  counts: Label[] = [];
  stars: Node[] = [];

  show({ reward, hard }: QuestGroup) {
    const [first] = reward;
    this.picture.frame = (first && toPrize(first.type, first.count)?.picture) ?? '';
    this.counts.forEach((label, index) => {
      const { type = FIRST_THING, count = 0 } = reward[index] ?? {};
      label.node.active = type < FIRST_THING;
      label.string = IN_DAYS.includes(type) ? `${count}d` : String(count);
    });
    this.stars.forEach((star, index) => (star.active = index < hard));
  }
}

import { toPrize } from '#core/rewards/prizes';
import { REWARD } from '#data/rewards';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { QUEST_STATE, type QuestGroup } from '#model/events/XmasProfile';

const { LOCKED, COMPLETE, CLAIMED } = QUEST_STATE;

const WIDTH = 112;
const IN_DAYS: readonly number[] = [REWARD.AUTO_SORT, REWARD.PRIVATE];

/** A prize beside the vine. */
export class RezUrideFlowerEventGroupItem extends Component {
  static override readonly className: string = 'RezUrideFlowerEventGroupItem';

  prize!: Picture;
  valueLabel!: Label;
  lockNode!: Node;
  claimedNode!: Node;
  /** Shines as soon as it is won. */
  starNode!: Node;

  setTask({ state, reward }: QuestGroup) {
    const [first] = reward;
    const days = first && IN_DAYS.includes(first.type) ? `${first.count}d` : undefined;
    const prize = first && toPrize(first.type, first.count, days);
    if (prize) {
      this.prize.frame = prize.picture;
      this.prize.node.scale = WIDTH / this.prize.node.width;
      this.valueLabel.string = prize.text;
    }
    this.lockNode.active = state === LOCKED;
    this.claimedNode.active = state === CLAIMED;
    this.starNode.active = state === COMPLETE;
  }
}

import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { QUEST_STATE } from '#rules/events/quests';
import type { QuestGroup } from '#model/events/XmasProfile';
import { questPrize } from './questPrize';

const { LOCKED, COMPLETE, CLAIMED } = QUEST_STATE;

const WIDTH = 112;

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
    const prize = first && questPrize(first);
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

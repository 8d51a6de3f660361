import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { REWARD } from '#data/rewards';
import type { QuestGroup } from '#model/events/XmasProfile';
import { questPrize } from '#events/festival/quests/questPrize';

/** From here on there is one of each. */
const FIRST_THING = REWARD.SCENE;

/** What a quest pays, and by its stars how hard it is. */
export class RewardBox extends Component {
  static override readonly className: string = 'RewardBox';

  picture!: Picture;
  /** How much there is of each reward; things are only shown. */
  counts: Label[] = [];
  stars: Node[] = [];

  show({ reward, hard }: QuestGroup) {
    const prizes = reward.map(questPrize);
    this.picture.frame = prizes[0]?.picture ?? '';
    this.counts.forEach((label, index) => {
      label.node.active = (reward[index]?.type ?? FIRST_THING) < FIRST_THING;
      label.string = prizes[index]?.text ?? '';
    });
    this.stars.forEach((star, index) => (star.active = index < hard));
  }
}

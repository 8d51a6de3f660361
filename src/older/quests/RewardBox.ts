import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { REWARD } from '#data/rewards';
import type { QuestGroup } from '#model/events/XmasProfile';
import { questPrize } from '#events/festival/quests/questPrize';

/** Rewards from this type on are single items, so their amount is not shown. */
const FIRST_SINGLE_ITEM = REWARD.SCENE;

/** Shows the rewards of a quest, and its difficulty as a number of stars. */
export class RewardBox extends Component {
  static override readonly className: string = 'RewardBox';

  picture!: Picture;
  /** Amount of each reward. Single items are shown without an amount. */
  counts: Label[] = [];
  stars: Node[] = [];

  show({ reward, hard }: QuestGroup) {
    const prizes = reward.map(questPrize);
    this.picture.frame = prizes[0]?.picture ?? '';
    this.counts.forEach((label, index) => {
      label.node.active = (reward[index]?.type ?? FIRST_SINGLE_ITEM) < FIRST_SINGLE_ITEM;
      label.string = prizes[index]?.text ?? '';
    });
    this.stars.forEach((star, index) => (star.active = index < hard));
  }
}

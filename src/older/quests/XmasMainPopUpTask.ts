import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import { QUEST_STATE } from '#rules/events/quests';
import type { QuestGroup } from '#model/events/XmasProfile';
import { openRewardTasks } from './openRewardTasks';
import type { RewardBox } from './RewardBox';
import { runIfEventIsOpen } from './runIfEventIsOpen';

const { RUNNING, COMPLETE, CLAIMED } = QUEST_STATE;

/** One of the rewards that the player can pick in the older Christmas event. */
export class XmasMainPopUpTask extends BaseComponent {
  static override readonly className: string = 'XmasMainPopUpTask';

  reward!: RewardBox;
  imgOngoing!: Node;
  stateReward!: Node;
  imgRewardGet!: Node;
  #group: QuestGroup | null = null;

  setTask(group: QuestGroup) {
    this.#group = group;
    this.reward.show(group);
    this.imgOngoing.active = group.state === RUNNING;
    this.stateReward.active = group.state === COMPLETE;
    this.imgRewardGet.active = group.state === CLAIMED;
  }

  onTaskClk() {
    const group = this.#group;
    if (group) runIfEventIsOpen(this.gameCore, () => openRewardTasks(this.gameCore, group));
  }
}

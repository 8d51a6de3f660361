import { UIInfo } from '#data/UIInfo';
import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { VXPopUpNode } from '#framework/ui/VXPopUpNode';
import { QUEST_STATE } from '#rules/events/quests';
import type { QuestGroup } from '#model/events/XmasProfile';
import type { RewardBox } from './RewardBox';
import { whileOpen } from './whileOpen';
import type { XmasTaskPopUp } from './XmasTaskPopUp';

const { RUNNING, COMPLETE, CLAIMED } = QUEST_STATE;

/** One of the rewards that can be picked. */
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
    if (!group) return;
    whileOpen(this.gameCore, () => {
      const holder = this.gameCore.uiMng.openUI(UIInfo.GIN_XMAS_TASK_POPUP);
      (holder as VXPopUpNode<XmasTaskPopUp> | null)?.then((view) => view.setTask(group));
    });
  }
}

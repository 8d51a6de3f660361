import type { Node } from '#engine/node';
import { QUEST_STATE } from '#rules/events/quests';
import type { QuestTask } from '#model/events/XmasProfile';
import { ITarvel } from '#network/ITarvel';
import { RezUrideFlowerEventTaskItem } from '#events/festival/quests/RezUrideFlowerEventTaskItem';

const { LOCKED, RUNNING } = QUEST_STATE;

/** One task of a quest. The player can start it only after picking the quest. */
export class XmasTaskPopUpSubTask extends RezUrideFlowerEventTaskItem {
  static override readonly className: string = 'XmasTaskPopUpSubTask';

  stateUnOpen!: Node;
  #id = 0;

  setSubTask(task: QuestTask, questState: number) {
    this.#id = task.id;
    this.setTask(task);
    this.stateUnOpen.active = questState === LOCKED;
    if (questState === LOCKED) this.doneMark.active = false;
    if (questState !== RUNNING) this.goBtn!.node.active = false;
  }

  override onGoClk() {
    super.onGoClk();
    const group = ITarvel.getCurPlayer()?.xmasProfile.getCurTaskProfile();
    const details = [`taskgroupid:${group?.id}`, `taskid${this.#id}`];
    this.gameCore.dataAnalysisMng.sendData('Goto_XmasTasks_StartNow', ...details);
  }
}

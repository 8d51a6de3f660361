import { UIInfo } from '#data/UIInfo';
import { EventGameBtn } from '#events/EventGameBtn';
import type { Label } from '#engine/label';
import type { VXPopUpNode } from '#framework/ui/VXPopUpNode';
import type { ProgressBar } from '#framework/widgets/progress';
import type { FestivalProfile } from '#model/events/FestivalProfile';
import { QUEST_STATE } from '#model/events/questState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import { ITarvel } from '#network/ITarvel';
import { claimGroup } from './claimGroup';
import { questSign } from './questSign';
import type { RezUrideChristmasEventTaskView } from './RezUrideChristmasEventTaskView';

/** Shows at the table how far the quest has come, and leads to its tasks or to its prize. */
export class QuestGameBtn extends EventGameBtn {
  static override readonly className: string = 'QuestGameBtn';
  protected override readonly view = UIInfo.QUEST_FLOWER_MAIN_VIEW;
  protected override readonly changes = ['newtaskgroups', 'claimnewtask', 'taskdetail'] as const;

  meter!: ProgressBar;
  meterLabel!: Label;

  protected override read(_: FestivalProfile, { xmasProfile: event }: TarvelPlayer) {
    const group = event.getCurTaskProfile();
    return group && { event, canClaim: group.state === QUEST_STATE.COMPLETE };
  }

  override refreshState() {
    const quests = ITarvel.getCurPlayer()?.xmasProfile;
    const group = quests?.getCurTaskProfile();
    if (group) {
      this.icon = questSign(quests!);
      this.meter.progress = group.progress / quests!.subTaskCount;
      this.meterLabel.string = `${group.progress}/${quests!.subTaskCount}`;
      this.meter.node.active = group.state !== QUEST_STATE.COMPLETE;
    }
    super.refreshState();
  }

  override refreshScore() {
    this.refreshState();
  }

  override onBtnEventClk() {
    const quests = ITarvel.getCurPlayer()?.xmasProfile;
    const group = quests?.getCurTaskProfile();
    if (!quests?.isOpen) ITarvel.sendMsg('newtaskgroups');
    else if (quests.isFlower) this.gameCore.uiMng.openUI(this.view);
    else if (group?.state === QUEST_STATE.COMPLETE) claimGroup(this.gameCore, group, quests.key);
    else if (group) {
      ITarvel.sendMsg('newtaskgroups');
      const holder = this.gameCore.uiMng.openUI(UIInfo.QUEST_TASK_VIEW);
      (holder as VXPopUpNode<RezUrideChristmasEventTaskView> | null)?.then((view) => view.initTasks(group));
    }
  }
}

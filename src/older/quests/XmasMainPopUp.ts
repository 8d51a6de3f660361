import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Panel } from '#events/Panel';
import { BaseUI } from '#framework/ui/BaseUI';
import type { Countdown } from '#framework/widgets/Countdown';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';
import type { XmasMainPopUpTask } from './XmasMainPopUpTask';

const formatTwoDigits = (number: number) => String(number).padStart(2, '0');

function formatMonthAndDay(timestamp: number) {
  const date = new Date(Math.max(0, timestamp) * 1000);
  return `${formatTwoDigits(date.getMonth() + 1)}.${formatTwoDigits(date.getDate())}`;
}

/** Shows the rewards of the older Christmas event. The player picks one and earns it by completing its tasks. */
export class XmasMainPopUp extends BaseUI {
  static override readonly className: string = 'XmasMainPopUp';

  lblTitle!: Label;
  lblCDTimeStart!: Countdown;
  lblCDTimeFinish!: Countdown;
  /** Panels with the countdowns to the start and to the end of the event. */
  startPanel!: Node;
  finishPanel!: Node;
  helpPanel!: Panel;
  arrTask: XmasMainPopUpTask[] = [];

  override initComplete() {
    super.initComplete();
    const { uiMng } = this.gameCore;
    uiMng.addListener('christmas', this, this.refreshQuests);
    for (const event of ['xmas_task_start', 'xmas_task_end'] as const)
      uiMng.addListener(event, this, () => this.closeUI());
    this.lblCDTimeStart.onEnd = () => this.refreshQuests();
    this.refreshQuests();
  }

  refreshQuests() {
    const quests = ITarvel.getCurPlayer()?.xmasProfile;
    if (!quests) return;
    const { start, finish } = quests;
    this.lblTitle.string = `Event Date: ${formatMonthAndDay(start)}~${formatMonthAndDay(finish)}`;
    this.lblCDTimeStart.end = start;
    this.lblCDTimeFinish.end = finish;
    this.startPanel.active = start > now();
    this.finishPanel.active = !this.startPanel.active;
    this.arrTask.forEach((task, index) => {
      const group = quests.getTaskProfile(index + 1);
      task.node.active = group !== null;
      if (group) task.setTask(group);
    });
  }
}

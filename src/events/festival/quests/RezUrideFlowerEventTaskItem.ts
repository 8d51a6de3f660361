import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { ProgressBar } from '#framework/widgets/progress';
import type { QuestTask } from '#model/events/XmasProfile';
import { ITarvel } from '#network/ITarvel';
import { describeTask, formatProgress } from './taskTexts';

/**
 * A row with a quest task, its progress, and a button that leads to the part of the game where the player can do it.
 */
export class RezUrideFlowerEventTaskItem extends BaseComponent {
  static override readonly className: string = 'RezUrideFlowerEventTaskItem';

  content!: Label;
  progressBar!: ProgressBar;
  progressLabel!: Label;
  doneMark!: Node;
  /** Null in views without this button. */
  goBtn: TextButton | null = null;
  #taskName = '';

  setTask(task: QuestTask) {
    const { name, progress, total } = task;
    const description = describeTask(task);
    this.#taskName = name;
    if (!description) return;
    const isDone = progress >= total;
    this.content.string = description;
    this.progressLabel.string = formatProgress(task);
    this.progressBar.progress = Math.min(progress / total, 1);
    this.doneMark.active = isDone;
    if (this.goBtn) this.goBtn.node.active = !isDone;
  }

  onGoClk() {
    ITarvel.onMsgReceived('xmas_task_start', { task: this.#taskName });
  }
}

/** Shows each task in a row, and hides the unused rows. */
export const showTasks = (rows: readonly RezUrideFlowerEventTaskItem[], tasks: readonly QuestTask[]) =>
  rows.forEach((row, index) => {
    const task = tasks[index];
    row.node.active = task !== undefined;
    if (task) row.setTask(task);
  });

import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import type { VXPopUpNode } from '#framework/ui/VXPopUpNode';
import type { QuestGroup } from '#model/events/XmasProfile';
import type { XmasTaskPopUp } from './XmasTaskPopUp';

/** Opens a reward with its tasks. */
export function openTask({ uiMng }: GameCore, group: QuestGroup) {
  const holder = uiMng.openUI(UIInfo.GIN_XMAS_TASK_POPUP);
  (holder as VXPopUpNode<XmasTaskPopUp> | null)?.then((view) => view.setTask(group));
}

import { UIInfo } from '#data/UIInfo';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { loadPictures } from '#engine/pictures';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { Countdown } from '#framework/widgets/Countdown';
import { QUEST_STATE } from '#rules/events/quests';
import { ITarvel } from '#network/ITarvel';
import { getQuestIcon } from './questIcon';

/** The lobby button for the quests, which shows the remaining time or that a reward is ready to be claimed. */
export class RezUrideFlowerEventLobbyBtn extends BaseComponent {
  static override readonly className: string = 'RezUrideFlowerEventLobbyBtn';

  iconPicture!: Picture;
  timeLabel!: Countdown;
  timeNode!: Node;
  claimNode!: Node;
  /** Whether the Christmas quest has already opened automatically, which happens only once per visit to the lobby. */
  #hasOpened = false;

  override initComplete() {
    for (const message of ['newtaskgroups', 'claimnewtask', 'taskdetail'] as const)
      this.gameCore.uiMng.addListener(message, this, this.refreshState);
    this.refreshState();
  }

  refreshState() {
    const quests = ITarvel.getCurPlayer()?.xmasProfile;
    if (!quests?.isOpen) return;
    const isComplete = quests.getCurTaskProfile()?.state === QUEST_STATE.COMPLETE;
    this.timeLabel.end = quests.finish;
    this.timeNode.active = !isComplete;
    this.claimNode.active = isComplete;
    // The button shows a paper scroll until this picture has loaded.
    loadPictures('events').then(
      () => (this.iconPicture.frame = getQuestIcon(quests)),
      () => {},
    );
    if (isComplete && !quests.isFlower) this.#openQuestsOnce();
  }

  #openQuestsOnce() {
    const { uiMng, lobbyWorkFlow } = this.gameCore;
    const { QUEST_MAIN_VIEW: questView } = UIInfo;
    if (this.#hasOpened || uiMng.isPopUpByUIKey(questView)) return;
    this.#hasOpened = true;
    lobbyWorkFlow.addPushViewWorkflow(questView);
  }
}

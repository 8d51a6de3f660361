import { UIInfo } from '#data/UIInfo';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import { QUEST_STATE } from '#rules/events/quests';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';
import { openRewardTasks } from './openRewardTasks';

const CHAT_HEIGHT = 80;

/** A button that opens the older Christmas event's quests. A tag shows that a reward can be claimed. */
export abstract class XmasEnter extends BaseComponent {
  imgReward!: Node;

  protected get quests() {
    return ITarvel.getCurPlayer()?.xmasProfile ?? null;
  }
  protected get pickedGroup() {
    return this.quests?.getCurTaskProfile() ?? null;
  }
  protected get isOpen() {
    const { start = 0, finish = 0 } = this.quests ?? {};
    return start < now() && now() < finish;
  }

  override initComplete() {
    const { uiMng } = this.gameCore;
    uiMng.addListener('christmas', this, this.refreshButton);
    uiMng.addListener('xmas_task_end', this, () => (this.node.active = false));
    this.refreshButton();
  }

  refreshButton() {
    this.node.active = this.isOpen;
    this.imgReward.active = this.pickedGroup?.state === QUEST_STATE.COMPLETE;
  }

  abstract openQuests(): void;
}

export class XmasLobbyEnter extends XmasEnter {
  static override readonly className: string = 'XmasLobbyEnter';

  /** Opens a claimable reward automatically when the player enters the lobby, except after tournament games. */
  override start() {
    const { pickedGroup, gameCore } = this;
    if (!pickedGroup || !this.imgReward.active || gameCore.gameMng.roomType === GIN_ROOM_TYPE.TOURNAMENT)
      return;
    gameCore.dataAnalysisMng.sendData('Popup_Xmas_ClaimReward', `taskgroupid:${pickedGroup.id}`);
    openRewardTasks(gameCore, pickedGroup);
  }

  openQuests() {
    ITarvel.sendMsg('christmas');
    this.gameCore.dataAnalysisMng.sendData('Enter_Xmas_Main');
    this.gameCore.uiMng.openUI(UIInfo.GIN_XMAS_MAIN_POPUP);
  }
}

/** The Christmas event's button at the table. It moves down while the chat covers its usual position. */
export class XmasRoomEnter extends XmasEnter {
  static override readonly className: string = 'XmasRoomEnter';
  #isMovedDown = false;

  override initComplete() {
    super.initComplete();
    const { uiMng } = this.gameCore;
    uiMng.addListener('taskdetail', this, () => ITarvel.sendMsg('christmas'));
    uiMng.addListener('setChatVisible', this, ({ i }: { i: boolean | number }) => {
      if (!!i === this.#isMovedDown) return;
      this.#isMovedDown = !!i;
      this.node.y += this.#isMovedDown ? -CHAT_HEIGHT : CHAT_HEIGHT;
    });
  }

  protected override get isOpen() {
    return super.isOpen && !ITarvel.isOfflineMode() && this.quests?.isAllTaskFinish() === false;
  }

  openQuests() {
    const { pickedGroup } = this;
    ITarvel.sendMsg('christmas');
    const { dataAnalysisMng, uiMng } = this.gameCore;
    if (pickedGroup) {
      dataAnalysisMng.sendData('Enter_Xmas_TaskPage_Room', `taskgroupid:${pickedGroup.id}`);
      openRewardTasks(this.gameCore, pickedGroup);
    } else {
      dataAnalysisMng.sendData('Enter_Xmas_Main_Room');
      uiMng.openUI(UIInfo.GIN_XMAS_MAIN_POPUP);
    }
  }
}

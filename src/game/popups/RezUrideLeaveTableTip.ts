import { GIN_ROOM_TYPE, UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

const { READY } = UI_RUMMYTABLE_STATE;

/** Asks before a game is given up. Its two prefabs speak of coins and of tokens. */
export class RezUrideLeaveTableTip extends BaseUI {
  static override readonly className: string = 'RezUrideLeaveTableTip';

  contentLabel!: Label;
  /** Takes its place at tables that play by the point. Training has none, whatever was played online before. */
  contentLabel2: Label | null = null;
  /** In tournaments nobody has bet coins. */
  heartPanel: Node | null = null;
  coinPanel!: Node;
  /** The game is decided, and its result still to be told: nothing is lost any more. */
  overPanel: Node | null = null;

  override initComplete() {
    super.initComplete();
    const show = () => this.showStake(this.gameCore.gameMng.roomType);
    show();
    for (const end of ['ginresult', 'gintourresult'] as const)
      this.gameCore.uiMng.addListener(end, this, show);
  }

  showStake(roomType: number) {
    const { contentLabel, contentLabel2, heartPanel, coinPanel, overPanel } = this;
    if (!contentLabel2 || !heartPanel || !overPanel) return;
    const table = ITarvel.getCurTable();
    // Once a hand is called the stake is paid, though nobody has cards yet.
    overPanel.active = table?.isGameOpen === false && table.state !== READY;
    heartPanel.active = !overPanel.active && roomType === GIN_ROOM_TYPE.TOURNAMENT;
    coinPanel.active = !overPanel.active && !heartPanel.active;
    contentLabel2.node.active = roomType === GIN_ROOM_TYPE.BY_POINT;
    contentLabel.node.active = !contentLabel2.node.active;
  }

  onBtnLeaveClicked() {
    const { gameMng, dataAnalysisMng } = this.gameCore;
    if (ITarvel.getCurPlayer()?.isOffline) dataAnalysisMng.sendData('LeaveTable_InGame_Offline');
    else if (ITarvel.isTrainingMode()) dataAnalysisMng.sendData('BacktoLobby_Training');
    else dataAnalysisMng.sendGameData('Leave_InGame');
    // Closed first, since a second tap would leave twice.
    this.closeUI();
    gameMng.leaveRoom();
  }
}

import type { Label } from '#engine/label';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** At these tables the stake is the value of a point. */
const POINT_TABLE = 2;

/** Asks before a game is given up. Its two prefabs speak of coins and of tokens. */
export class RezUrideLeaveTableTip extends BaseUI {
  static override readonly className: string = 'RezUrideLeaveTableTip';

  contentLabel!: Label;
  /** The same for tables that play by the point. */
  contentLabel2!: Label;

  override initComplete() {
    super.initComplete();
    this.showStake(this.gameCore.gameMng.roomType);
  }

  showStake(roomType: number) {
    this.contentLabel.node.active = roomType !== POINT_TABLE;
    this.contentLabel2.node.active = roomType === POINT_TABLE;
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

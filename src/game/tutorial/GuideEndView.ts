import { BaseUI } from '#framework/ui/BaseUI';
import { startQuickGame } from './leaveTutorial';

/** Shown at the end of the tutorial. Offers the player a game against a real opponent. */
export class GuideEndView extends BaseUI {
  static override readonly className: string = 'GuideEndView';

  override canClose = false;

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener('RoomJoin', this, () => this.gameCore.gameMng.openGameScene());
  }

  /** Searches for an opponent at this table. */
  onFindTableClk() {
    this.closeUI();
    startQuickGame(this.gameCore);
  }

  /** Returns to the lobby, which then searches for an opponent. */
  onOldStartBtnClk() {
    const { gameMng, dataAnalysisMng } = this.gameCore;
    gameMng.needOpenQuickStart = true;
    const level = gameMng.catalog.getQuickGameConfig();
    if (level) dataAnalysisMng.sendData('QuickStart_TutorialEnding', `Room_level:${level.roomlv}`);
    gameMng.leaveRoom();
  }

  override onCloseBtnClk() {
    this.gameCore.gameMng.leaveRoom();
  }

  override onBackButtonClk() {}
}

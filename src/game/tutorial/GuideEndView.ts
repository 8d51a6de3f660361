import { BaseUI } from '#framework/ui/BaseUI';
import { quickGame } from './playOn';

/** The lesson is learnt, and the next step is a game of one's own. */
export class GuideEndView extends BaseUI {
  static override readonly className: string = 'GuideEndView';

  override canClose = false;

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener('RoomJoin', this, () => this.gameCore.gameMng.openGameScene());
  }

  /** At this table. */
  onFindTableClk() {
    this.closeUI();
    quickGame(this.gameCore);
  }

  /** From the lobby, where he came from. */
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

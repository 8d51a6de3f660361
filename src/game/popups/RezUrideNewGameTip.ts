import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** Asks before the game against the computer is given up for a new one. */
export class RezUrideNewGameTip extends BaseUI {
  static override readonly className: string = 'RezUrideNewGameTip';

  onBtnNewGameClicked() {
    ITarvel.getCurTable()?.trainingController?.updateAiStatus();
    this.gameCore.dataAnalysisMng.sendData('NewGame_NewGame_InGame');
    this.closeUI();
  }
}

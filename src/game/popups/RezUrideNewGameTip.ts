import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** Asks for confirmation before the player gives up a game against the computer and starts a new one. */
export class RezUrideNewGameTip extends BaseUI {
  static override readonly className: string = 'RezUrideNewGameTip';

  onBtnNewGameClicked() {
    ITarvel.getCurTable()?.trainingController?.updateAiStatus();
    this.gameCore.dataAnalysisMng.sendData('NewGame_NewGame_InGame');
    this.closeUI();
  }
}

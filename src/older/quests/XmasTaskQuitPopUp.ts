import { sendRequest } from '#core/requests';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';
import { runIfEventIsOpen } from './runIfEventIsOpen';

/** Asks the player to confirm that they want to give up a quest and pick another one. */
export class XmasTaskQuitPopUp extends BaseUI {
  static override readonly className: string = 'XmasTaskQuitPopUp';

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener('xmas_task_end', this, () => this.closeUI());
  }

  onBtnQuitClk() {
    this.#reportAndClose('Quit_XmasTask_QuitPage', () => sendRequest('christmastaskchange'));
  }

  override onCloseBtnClk() {
    this.#reportAndClose('Cancel_XmasTask_QuitPage');
  }

  #reportAndClose(event: DataAnalysisKey, action = () => true) {
    runIfEventIsOpen(this.gameCore, () => {
      const groupId = ITarvel.getCurPlayer()?.xmasProfile.getCurTaskProfile()?.id;
      this.gameCore.dataAnalysisMng.sendData(event, `taskgroupid:${groupId}`);
      if (action()) this.closeUI();
    });
  }
}

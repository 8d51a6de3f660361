import { sendRequest } from '#core/requests';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';
import { runIfEventIsOpen } from './runIfEventIsOpen';

/** Asks for confirmation before the player gives up a quest, so that they can pick another one. */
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

  #reportAndClose(event: DataAnalysisKey, act = () => true) {
    runIfEventIsOpen(this.gameCore, () => {
      const id = ITarvel.getCurPlayer()?.xmasProfile.getCurTaskProfile()?.id;
      this.gameCore.dataAnalysisMng.sendData(event, `taskgroupid:${id}`);
      if (act()) this.closeUI();
    });
  }
}

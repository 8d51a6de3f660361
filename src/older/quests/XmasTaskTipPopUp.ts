import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** The event has ended: whatever is open of it closes. */
export class XmasTaskTipPopUp extends BaseUI {
  static override readonly className: string = 'XmasTaskTipPopUp';

  override closeUI(isSoundOn = true) {
    if (!this.isClosed) ITarvel.onMsgReceived('xmas_task_end', {});
    super.closeUI(isSoundOn);
  }
}

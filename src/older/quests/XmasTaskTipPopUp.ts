import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** Tells the player that the event is over. When this popup closes, the event's other views close too. */
export class XmasTaskTipPopUp extends BaseUI {
  static override readonly className: string = 'XmasTaskTipPopUp';

  override closeUI(isSoundOn = true) {
    if (!this.isClosed) ITarvel.onMsgReceived('xmas_task_end', {});
    super.closeUI(isSoundOn);
  }
}

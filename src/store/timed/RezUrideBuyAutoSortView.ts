import { Command } from '#data/Command';
import { BaseUI } from '#framework/ui/BaseUI';

/** Sells auto sort where the player meets its lock. */
export class RezUrideBuyAutoSortView extends BaseUI {
  static override readonly className: string = 'RezUrideBuyAutoSortView';

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener(Command.UI_CMD_AUTOSORT_UNLOCK, this, () => this.closeUI());
  }
}

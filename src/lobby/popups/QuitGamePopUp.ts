import { BaseUI } from '#framework/ui/BaseUI';

/** Asks before the app ends. */
export class QuitGamePopUp extends BaseUI {
  static override readonly className: string = 'QuitGamePopUp';

  onBtnSureClicked() {
    globalThis.close();
  }
}

import { BaseUI } from '#framework/ui/BaseUI';

/** Asks the player to confirm before the app closes. */
export class QuitGamePopUp extends BaseUI {
  static override readonly className: string = 'QuitGamePopUp';

  onBtnSureClicked() {
    globalThis.close();
  }
}

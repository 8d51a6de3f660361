import type { RichLabel } from '#engine/richLabel';
import { BaseUI } from '#framework/ui/BaseUI';

/** Explains something at the table, which stays in sight. Whoever opens it also closes it. */
export class GuideTipPopup extends BaseUI {
  static override readonly className: string = 'GuideTipPopup';

  lblDesc!: RichLabel;

  setContent(text: string) {
    this.lblDesc.string = text;
  }

  override onBackButtonClk() {}
  override playUICloseAudioEffect() {}
}

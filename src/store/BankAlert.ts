import type { Label } from '#engine/label';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { LanguageData } from '#framework/util/LanguageData';

/** An alert with a button for one action, such as trying again. The player can also just close the alert. */
export class BankAlert extends BaseUI {
  static override readonly className: string = 'BankAlert';

  titleLabel!: Label;
  contentLabel!: Label;
  confirmBtn!: TextButton;
  #onConfirm: (() => void) | null = null;

  updateUI(
    content: string,
    title = LanguageData.t('label_text.congratulations'),
    buttonText = LanguageData.t('label_text.ok'),
    onConfirm: (() => void) | null = null,
  ) {
    this.contentLabel.string = content;
    this.titleLabel.string = title;
    this.confirmBtn.label.string = buttonText;
    this.#onConfirm = onConfirm;
  }

  onConfirmBtnClk() {
    try {
      this.#onConfirm?.();
    } finally {
      this.closeUI();
    }
  }
}

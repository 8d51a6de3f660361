import type { Align } from '#engine/align';
import type { Label } from '#engine/label';
import type { Touch } from '#engine/touch';
import type { TextButton } from '../pieces/buttons';
import { BaseUI } from './BaseUI';

/** A message with one or two buttons. Only these close it. */
export class Alert extends BaseUI {
  static override readonly className: string = 'Alert';

  titleLabel!: Label;
  contentLabel!: Label;
  /** The same in the device's own font, for texts with letters that the game's font may lack. */
  contentLabelnoFont!: Label;
  confirmBtn!: TextButton;
  cancelBtn!: TextButton;
  bg2Widget!: Align;

  confirmFun: (() => void) | null = null;
  cancelFun: (() => void) | null = null;

  /** A count of 1.1 means one button and the device's own font. */
  updateUI(
    content: string,
    title: string | null,
    buttonCount: number,
    confirmFun: (() => void) | null,
    cancelFun: (() => void) | null,
    confirmText: string,
    cancelText: string,
  ) {
    this.confirmFun = confirmFun;
    this.cancelFun = cancelFun;
    this.confirmBtn.node.setPosition(buttonCount < 2 ? 0 : 139, -85);
    this.cancelBtn.node.active = buttonCount >= 2;
    const isPlainFont = buttonCount > 1 && buttonCount < 2;
    (isPlainFont ? this.contentLabelnoFont : this.contentLabel).string = content;
    this.titleLabel.string = title ?? '';
    if (!title) {
      this.bg2Widget.top = 12;
      this.bg2Widget.apply();
      this.contentLabel.node.y = 45;
      this.contentLabelnoFont.node.y = 45;
    }
    this.confirmBtn.label.string = confirmText;
    this.cancelBtn.label.string = cancelText;
    this.i18nFontUpdate();
  }

  onConfirmBtnClk() {
    try {
      this.confirmFun?.();
    } finally {
      this.closeUI();
    }
  }

  onCancelBtnClk() {
    try {
      this.cancelFun?.();
    } finally {
      this.closeUI();
    }
  }

  override onBlackBgTouchEnd(touch: Touch) {
    touch.stop();
  }

  override onBackButtonClk() {}
}

import type { Align } from '#engine/align';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { Touch } from '#engine/touch';
import type { TextButton } from '../pieces/buttons';
import { BaseUI } from './BaseUI';

/** The width of a text without a sign. */
const WHOLE = 460;
/** Above and below a text together. */
const MARGIN = 16;
/** To which size a very long text shrinks. */
const SMALLEST = 12;

/** A message with one or two buttons. Only these close it. */
export class Alert extends BaseUI {
  static override readonly className: string = 'Alert';

  titleLabel!: Label;
  contentLabel!: Label;
  /** The same in the device's own font, for texts with letters that the game's font may lack. */
  contentLabelnoFont!: Label;
  /** Shows beside the text whether the player is told or asked something. */
  sign!: Node;
  signIcon!: Picture;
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
    const label = isPlainFont ? this.contentLabelnoFont : this.contentLabel;
    label.string = content;
    this.signIcon.frame = buttonCount < 2 ? 'glyph/info' : 'glyph/help';
    this.titleLabel.string = title ?? '';
    if (!title) {
      this.bg2Widget.top = 12;
      this.bg2Widget.apply();
      this.contentLabel.node.y = 45;
      this.contentLabelnoFont.node.y = 45;
      this.sign.y = 45;
    }
    this.#fit(label);
    this.confirmBtn.label.string = confirmText;
    this.cancelBtn.label.string = cancelText;
    this.i18nFontUpdate();
  }

  /** Long texts take the place of the sign, and shrink if that is not enough. */
  #fit(label: Label) {
    const room = this.bg2Widget.node.height - MARGIN;
    this.sign.active = label.node.height <= room;
    if (this.sign.active) return;
    label.node.x = -WHOLE / 2;
    label.style = { ...label.style, wrap: WHOLE };
    while (label.node.height > room && label.style.size > SMALLEST) {
      const { size, lineHeight = size } = label.style;
      label.style = { ...label.style, size: size - 1, lineHeight: (lineHeight * (size - 1)) / size };
    }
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

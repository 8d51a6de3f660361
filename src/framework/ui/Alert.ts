import type { Align } from '#engine/align';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { Touch } from '#engine/touch';
import type { TextButton } from '../pieces/buttons';
import { BaseUI } from './BaseUI';

/** Width of the text when there is no icon beside it. */
const FULL_TEXT_WIDTH = 460;
/** Total space above and below the text. */
const VERTICAL_MARGIN = 16;
/** Smallest font size for very long text. */
const MIN_FONT_SIZE = 12;

/** A message with one or two buttons. Only these buttons close it. */
export class Alert extends BaseUI {
  static override readonly className: string = 'Alert';

  titleLabel!: Label;
  contentLabel!: Label;
  /** Replaces `contentLabel` if the game's font may lack some of the characters. Uses the device's default font. */
  contentLabelnoFont!: Label;
  /** The icon beside the text: a question mark for questions, an info sign for everything else. */
  iconNode!: Node;
  icon!: Picture;
  confirmBtn!: TextButton;
  cancelBtn!: TextButton;
  bg2Widget!: Align;

  confirmFun: (() => void) | null = null;
  cancelFun: (() => void) | null = null;

  /** `buttonCount` is 1 or 2. A value of 1.1 means one button and text in the device's default font. */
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
    this.icon.frame = buttonCount < 2 ? 'glyph/info' : 'glyph/help';
    this.titleLabel.string = title ?? '';
    if (!title) {
      this.bg2Widget.top = 12;
      this.bg2Widget.alignNode();
      this.contentLabel.node.y = 45;
      this.contentLabelnoFont.node.y = 45;
      this.iconNode.y = 45;
    }
    this.#fitText(label);
    this.confirmBtn.label.string = confirmText;
    this.cancelBtn.label.string = cancelText;
    this.i18nFontUpdate();
  }

  /** Removes the icon to make space for long text, and shrinks the text if it still does not fit. */
  #fitText(label: Label) {
    const maxHeight = this.bg2Widget.node.height - VERTICAL_MARGIN;
    this.iconNode.active = label.node.height <= maxHeight;
    if (this.iconNode.active) return;
    label.node.x = -FULL_TEXT_WIDTH / 2;
    label.style = { ...label.style, wrapWidth: FULL_TEXT_WIDTH };
    while (label.node.height > maxHeight && label.style.size > MIN_FONT_SIZE) {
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

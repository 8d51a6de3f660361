import { Component } from '#engine/component';
import { Label } from '#engine/label';
import { splitCharacters } from '#rules/words/splitCharacters';
import { GameUtils } from '../util/GameUtils';
import { LanguageData } from '../util/LanguageData';
import { string as strings } from '../util/StingUtil';

const makeBold = (label: Label) => (label.style = { ...label.style, weight: '900' });

/** Shortens text that is wider than `maxWidth` and adds two dots. */
export class ClampLabel extends Component {
  static override readonly className: string = 'ClampLabel';

  label!: Label;
  maxWidth = 120;

  set string(newText: string) {
    this.label.string = newText;
    this.#shortenOnResize();
  }

  override onLoad() {
    this.#shortenOnResize();
  }

  #shortenOnResize() {
    this.label.node.off('resized', this.#shortenText, this).on('resized', this.#shortenText, this);
    this.#shortenText();
  }

  /** Removes a few characters. This resizes the label, which calls this method again until the text fits. */
  #shortenText() {
    const { label, maxWidth } = this;
    if (label.node.width <= maxWidth) return;
    const shorterText = `${splitCharacters(label.string).slice(0, -4).join('')}..`;
    if (shorterText.length < label.string.length) label.string = shorterText;
  }
}

/** A number that rolls to a new value within `rollTime` seconds, however large the difference is. */
abstract class RollingLabel extends Label {
  startNumber = 0;
  /** Speed in units per second. */
  step = 100_000;
  /** The text, with "{0}" in place of the number. If empty, `formatText` creates the text. */
  format = '';
  boundary = 100_000;
  rollTime = 0.8;
  /** Minimum change per frame. */
  minStep = 0;

  protected target = 0;
  protected readonly usesWholeNumbers: boolean = true;
  protected readonly jumpsToZero: boolean = true;

  initNumber(number: number) {
    this.startNumber = number;
    this.target = number;
    this.step = 0;
    this.#updateText();
  }

  set endNumber(number: number) {
    this.target = number;
    // Round up so that the number reaches its target in time, even if the difference is small.
    this.step = Math.ceil(Math.abs(number - this.startNumber) / this.rollTime);
  }

  protected formatText(number: string) {
    return LanguageData.t('label_text.chips_with_symbol', { number });
  }

  #updateText() {
    const number = GameUtils.formatNumberWithRules(Math.round(this.startNumber), this.boundary, 2);
    this.string = this.format ? strings.format(this.format, number) : this.formatText(number);
  }

  override update(dt: number) {
    const { startNumber, target } = this;
    if (startNumber === target) return;
    const difference = target - startNumber;
    const change = Math.max(this.step * dt, this.minStep);
    const shouldJump = target === 0 && this.jumpsToZero;
    if (shouldJump || change >= Math.abs(difference)) {
      this.startNumber = target;
    } else {
      const nextNumber = startNumber + Math.sign(difference) * change;
      // Round whole numbers towards the target, or they would never reach it from above.
      const roundToTarget = difference > 0 ? Math.ceil : Math.floor;
      this.startNumber = this.usesWholeNumbers ? roundToTarget(nextNumber) : nextNumber;
    }
    this.#updateText();
  }
}

export class ScrollUpLabel extends RollingLabel {
  static override readonly className: string = 'ScrollUpLabel';
  override format = '{0}';
}

/**
 * Rolls down to 0, while other rolling labels jump there. Keeps fractions while rolling so that small changes do not
 * end too early.
 */
export class ScrollUpLabel2 extends RollingLabel {
  static override readonly className: string = 'ScrollUpLabel2';
  protected override readonly usesWholeNumbers = false;
  protected override readonly jumpsToZero = false;

  override initNumber(number: number) {
    const { step } = this;
    super.initNumber(number);
    this.step = step;
  }

  protected override formatText(number: string) {
    return number;
  }
}

export class ScrollUpBoldLabel extends RollingLabel {
  static override readonly className: string = 'ScrollUpBoldLabel';
  override onLoad() {
    makeBold(this);
  }
}

// Currently unused

export class ScrollUpBoldLabel2 extends ScrollUpBoldLabel {
  static override readonly className: string = 'ScrollUpBoldLabel2';
  protected override readonly usesWholeNumbers = false;
}

export class BoldLabel extends Label {
  static override readonly className: string = 'BoldLabel';

  override onLoad() {
    makeBold(this);
  }
}

import { delay, fadeIn, fadeTo, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Node } from '#engine/node';
import type { RichLabel } from '#engine/richLabel';
import { screen } from '#engine/screen';
import type { Spotlight } from '#engine/spotlight';
import { BaseUI } from '#framework/ui/BaseUI';
import type { Gesture, Pointer } from './Pointer';

export interface TipData {
  readonly text: string;
  readonly y?: number;
  /** What the player is to look at and touch; the rest of the table is dark. Without it all stays lit. */
  readonly lit?: readonly Node[];
  readonly gesture?: Gesture | null;
  /** The button leads on. */
  readonly onNext?: () => void;
  readonly onSkip?: () => void;
  /** He has touched what is dark. */
  readonly onMissed?: () => void;
}

/** Light, gesture, words: what they say must be clear before it is read. */
const DARK = 0.2;
const WORDS = 0.35;

const MARGIN = 16;

/** A tip of the upper half hangs at the edge of the screen: below it lies what it speaks of, on tablets too. */
const hang = (y: number) => (y > 0 ? y + (screen.height - 640) / 2 : y);

/** Explains something at the table, which stays in sight. Only its buttons, or whoever opened it, close it. */
export class GuideTipPopup extends BaseUI {
  static override readonly className: string = 'GuideTipPopup';

  lblDesc!: RichLabel;
  /** Too low for all the lines of a text: they run on to its full width. */
  isFlat = false;
  spotlight!: Spotlight;
  pointer!: Pointer;
  btnSkip!: Node;
  /** Only tips that nothing else leads on from have one. */
  btnNext: Node | null = null;
  #data: TipData = { text: '' };

  override get movesItself() {
    return true;
  }

  override setInitData(data: TipData) {
    this.#data = data;
  }

  override initComplete() {
    super.initComplete();
    const { lit, gesture = null, onSkip, onMissed, text, y = this.popupBg!.y } = this.#data;
    const { node } = this.spotlight;
    this.popupBg!.y = hang(y);
    this.setContent(text);
    this.btnSkip.active = onSkip !== undefined;
    node.active = lit !== undefined;
    this.spotlight.lit = lit ?? [];
    node.on('touchstart', () => {
      this.pointer.repeat();
      onMissed?.();
    });
    this.pointer.show(gesture);
    this.#appear();
  }

  setContent(text: string) {
    const { lblDesc, popupBg } = this;
    lblDesc.string = this.isFlat ? text.replaceAll('\n', ' ') : text;
    const growth = lblDesc.node.height + MARGIN - popupBg!.height;
    if (growth <= 0) return;
    popupBg!.height += growth;
    popupBg!.y -= growth / 2;
  }

  #appear() {
    const shade = this.spotlight.node;
    const { opacity } = shade;
    shade.opacity = 0;
    runAction(shade, fadeTo(DARK, opacity));
    const words = this.popupBg!;
    Object.assign(words, { opacity: 0, scale: 0.9 });
    runAction(words, delay(WORDS), fadeIn(0.12));
    runAction(words, delay(WORDS), scaleTo(0.25, 1, 1, backOut));
  }

  onGotItClicked() {
    this.closeUI();
    this.#data.onNext?.();
  }

  onSkipClicked() {
    this.#data.onSkip?.();
  }

  override onBackButtonClk() {}
  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}
}

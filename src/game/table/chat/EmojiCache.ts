import { emojiFrameCounts } from '#art/social';
import { EmojiCode } from '#data/EmojiCode';
import { Component } from '#engine/component';
import { scenes } from '#engine/scenes';

const getFrameNumbers = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

/** Frame numbers of the shy emoji, which looks up only for a moment. */
const SHY_FRAMES = [...Array<number>(11).fill(1), ...Array<number>(4).fill(2)];

const FRAME_ANIMATIONS = Object.entries(emojiFrameCounts).map(([prefix, count]) =>
  (prefix === 'haixiu' ? SHY_FRAMES : getFrameNumbers(count)).map(
    (frame) => prefix + String(frame).padStart(4, '0'),
  ),
);

/** Animations of the emojis that players send each other. Emoji codes are numbered from 0, but animations from 1. */
export class EmojiCache extends Component {
  static override readonly className: string = 'EmojiCache';

  /** The emojis of the current scene. They are added to the scene when they are first needed. */
  static get current() {
    const root = scenes.current!;
    return root.getComponent(EmojiCache) ?? root.addComponent(EmojiCache);
  }

  /** Returns the number of emojis with frame-by-frame animations. The other emojis in `EmojiCode` are skeletons. */
  getEmojiCount() {
    return FRAME_ANIMATIONS.length;
  }

  getEmojiFrameList(animationNumber: number): string[] {
    return FRAME_ANIMATIONS[animationNumber - 1] ?? [];
  }

  /** Returns the index of an emoji code, or -1 if the text is not exactly one code. */
  getEmojiIdWithText(text: string) {
    return EmojiCode.indexOf(text);
  }

  // Currently unused
  /** Still pictures of the emojis, in the order of `EmojiCode`. */
  readonly arrEmojiFrame: string[] = [];

  getEmojiText(index: number) {
    return EmojiCode[index]!;
  }

  isEmojiContent(text: string) {
    return /:[a-zA-P]/.test(text);
  }

  setEmojiFrame(index: number, picture: string) {
    this.arrEmojiFrame[index] = picture;
  }

  getEmojiFrame(index: number) {
    return this.arrEmojiFrame[index] ?? this.arrEmojiFrame[0] ?? null;
  }

  getEmojiFrameWithText(text: string) {
    const index = this.getEmojiIdWithText(text);
    return index < 0 ? null : this.getEmojiFrame(index);
  }

  isEmojiLoad(index = EmojiCode.length - 1) {
    return this.arrEmojiFrame[index] !== undefined;
  }
}

import { emoji } from '#art/social';
import { EmojiCode } from '#data/EmojiCode';
import { Component } from '#engine/component';
import { scenes } from '#engine/scenes';

const upTo = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

/** The shy one looks up only for a moment. */
const SHY = [...Array<number>(11).fill(1), ...Array<number>(4).fill(2)];

const ANIMATIONS = Object.entries(emoji).map(([prefix, count]) =>
  (prefix === 'haixiu' ? SHY : upTo(count)).map((frame) => prefix + String(frame).padStart(4, '0')),
);

/** The faces that players send each other, on the root of the scene. Codes count from 0, animations from 1. */
export class EmojiCache extends Component {
  static override readonly className: string = 'EmojiCache';

  /** Of the table, where whoever asks first puts it. */
  static get current() {
    const root = scenes.current!;
    return root.getComponent(EmojiCache) ?? root.addComponent(EmojiCache);
  }

  /** The faces that are drawn in frames. Those after them are a skeleton. */
  getEmojiCount() {
    return ANIMATIONS.length;
  }

  getEmojiFrameList(animation: number): string[] {
    return ANIMATIONS[animation - 1] ?? [];
  }

  /** -1 unless the whole text is a code. */
  getEmojiIdWithText(text: string) {
    return EmojiCode.indexOf(text);
  }

  // Unused today
  /** For places where nothing moves: one for each code. */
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

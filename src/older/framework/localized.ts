import { Label } from '#engine/label';
import { Picture } from '#engine/picture';
import { LanguageData, type PlainPhrase } from '#framework/util/LanguageData';
import { Localized } from '#framework/util/Localized';
import type { SpriteFrameSet } from './SpriteFrameSet';

/** Shows text in the current language on the label of the same node. */
export class LocalizedLabel extends Localized {
  static override readonly className: string = 'LocalizedLabel';

  phrase!: PlainPhrase;

  refresh() {
    this.node.getComponent(Label)!.string = LanguageData.t(this.phrase);
  }
}

/** Shows the picture for the current language, or the first one if that language has none. */
export class LocalizedSprite extends Localized {
  static override readonly className: string = 'LocalizedSprite';

  spriteFrameSet: readonly SpriteFrameSet[] = [];

  refresh() {
    const { spriteFrameSet } = this;
    const matchingFrame =
      spriteFrameSet.find(({ language }) => language === LanguageData.language) ?? spriteFrameSet[0];
    this.node.getComponent(Picture)!.frame = matchingFrame?.spriteFrame ?? '';
  }
}

import { Label } from '#engine/label';
import { Picture } from '#engine/picture';
import { LanguageData, type PlainPhrase } from '#framework/util/LanguageData';
import { Localized } from '#framework/util/Localized';
import type { SpriteFrameSet } from './SpriteFrameSet';

/** Writes its phrase into the label beside it. */
export class LocalizedLabel extends Localized {
  static override readonly className: string = 'LocalizedLabel';

  phrase!: PlainPhrase;

  refresh() {
    this.node.getComponent(Label)!.string = LanguageData.t(this.phrase);
  }
}

/** Shows the picture of the language; the first serves for all others. */
export class LocalizedSprite extends Localized {
  static override readonly className: string = 'LocalizedSprite';

  spriteFrameSet: readonly SpriteFrameSet[] = [];

  refresh() {
    const { spriteFrameSet } = this;
    const own =
      spriteFrameSet.find(({ language }) => language === LanguageData.language) ?? spriteFrameSet[0];
    this.node.getComponent(Picture)!.frame = own?.spriteFrame ?? '';
  }
}

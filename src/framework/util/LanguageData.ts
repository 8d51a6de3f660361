import Polyglot from 'node-polyglot';
import { en, type PhraseKey } from '#data/en';
import { scenes } from '#engine/scenes';
import { Localized } from './Localized';
import { LogUtil } from './LogUtil';

const languages = new Map([['en', en]]);

const polyglot = new Polyglot({
  phrases: en,
  warn: (message) => LogUtil.warn('LanguageData', message),
});

type Texts = (typeof en)['label_text'];

/** The names of the places in a text. */
type Places<Text extends string> = Text extends `${string}%{${infer Name}}${infer Rest}`
  ? Name | Places<Rest>
  : never;

type Values<Key extends PhraseKey> = [Places<Texts[Key]>] extends [never]
  ? []
  : [values: Record<Places<Texts[Key]>, string | number>];

/** Phrases that need no values. */
export type PlainPhrase = {
  [Key in PhraseKey]: Values<Key> extends [] ? `label_text.${Key}` : never;
}[PhraseKey];

/** The texts of the game in the player's language. */
export const LanguageData = {
  language: 'en',

  init(code: string) {
    LanguageData.language = languages.has(code) ? code : 'en';
    polyglot.replace(languages.get(code) ?? en);
  },

  /** After a change of language. */
  updateSceneRenderers() {
    for (const component of scenes.current?.getComponentsBelow(Localized) ?? []) component.refresh();
  },

  /** Every place of the phrase needs its value; `smart_count` also chooses between the forms for one and many. */
  t: <Key extends PhraseKey>(path: `label_text.${Key}`, ...[values]: Values<Key>) => polyglot.t(path, values),
};

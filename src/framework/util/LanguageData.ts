import { en, type PhraseKey } from '#data/en';
import { scenes } from '#engine/scenes';
import { Localized } from './Localized';
import { LogUtil } from './LogUtil';

const languages = new Map<string, { label_text: Record<string, string> }>([['en', en]]);

let texts = en.label_text as Record<string, string>;

/** The phrase in the player's language; with two forms the first is for one. */
function find(path: string, count?: string | number) {
  const phrase = texts[path.replace(/^label_text\./, '')];
  if (phrase === undefined) LogUtil.warn('LanguageData', `Missing phrase: ${path}`);
  const [one, many] = (phrase ?? path).split(' |||| ');
  return Number(count) === 1 ? one! : (many ?? one!);
}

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
    texts = (languages.get(code) ?? en).label_text;
  },

  /** After a change of language. */
  updateSceneRenderers() {
    for (const component of scenes.current?.getComponentsBelow(Localized) ?? []) component.refresh();
  },

  /** Every place of the phrase needs its value; `smart_count` also chooses between the forms for one and many. */
  t<Key extends PhraseKey>(path: `label_text.${Key}`, ...[given]: Values<Key>): string {
    const values: Record<string, string | number> = given ?? {};
    return find(path, values.smart_count).replace(/%\{(\w+)\}/g, (place, name: string) =>
      String(values[name] ?? place),
    );
  },
};

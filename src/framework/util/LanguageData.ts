import { en, type PhraseKey } from '#data/en';
import { scenes } from '#engine/scenes';
import { Localized } from './Localized';
import { LogUtil } from './LogUtil';

const languages = new Map<string, { label_text: Record<string, string> }>([['en', en]]);

let texts = en.label_text as Record<string, string>;

/** Returns a phrase in the player's language. If it has a singular and a plural form, `count` decides between them. */
function find(path: string, count?: string | number) {
  const phrase = texts[path.replace(/^label_text\./, '')];
  if (phrase === undefined) LogUtil.warn('LanguageData', `Missing phrase: ${path}`);
  const [one, many] = (phrase ?? path).split(' |||| ');
  return Number(count) === 1 ? one! : (many ?? one!);
}

type Texts = (typeof en)['label_text'];

/** Names of the placeholders in a text, such as "number" in "%{number} coins". */
type Places<Text extends string> = Text extends `${string}%{${infer Name}}${infer Rest}`
  ? Name | Places<Rest>
  : never;

type Values<Key extends PhraseKey> = [Places<Texts[Key]>] extends [never]
  ? []
  : [values: Record<Places<Texts[Key]>, string | number>];

/** Keys of the phrases without placeholders. */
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

  /** Updates all texts and pictures on the screen that depend on the language. Call this after a change of language. */
  updateSceneRenderers() {
    for (const component of scenes.current?.getComponentsBelow(Localized) ?? []) component.refresh();
  },

  /**
   * Returns a phrase and fills its placeholders, which all need a value. `smart_count` also decides between singular
   * and plural.
   */
  t<Key extends PhraseKey>(path: `label_text.${Key}`, ...[given]: Values<Key>): string {
    const values: Record<string, string | number> = given ?? {};
    return find(path, values.smart_count).replace(/%\{(\w+)\}/g, (place, name: string) =>
      String(values[name] ?? place),
    );
  },
};

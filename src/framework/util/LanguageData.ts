import { en, type PhraseKey } from '#data/en';
import { scenes } from '#engine/scenes';
import { Localized } from './Localized';
import { LogUtil } from './LogUtil';

const languages = new Map<string, { label_text: Record<string, string> }>([['en', en]]);

let currentTexts = en.label_text as Record<string, string>;

/** Returns a phrase in the player's language. If it has a singular and a plural form, `count` decides between them. */
function findPhrase(path: string, count?: string | number) {
  const phrase = currentTexts[path.replace(/^label_text\./, '')];
  if (phrase === undefined) LogUtil.warn('LanguageData', `Missing phrase: ${path}`);
  const [one, many] = (phrase ?? path).split(' |||| ');
  return Number(count) === 1 ? one! : (many ?? one!);
}

type Texts = (typeof en)['label_text'];

/** Names of the placeholders in a text, such as "number" in "%{number} coins". */
type Placeholders<Text extends string> = Text extends `${string}%{${infer Name}}${infer Rest}`
  ? Name | Placeholders<Rest>
  : never;

type PhraseValues<Key extends PhraseKey> = [Placeholders<Texts[Key]>] extends [never]
  ? []
  : [values: Record<Placeholders<Texts[Key]>, string | number>];

/** Keys of the phrases without placeholders. */
export type PlainPhrase = {
  [Key in PhraseKey]: PhraseValues<Key> extends [] ? `label_text.${Key}` : never;
}[PhraseKey];

/** The texts of the game in the player's language. */
export const LanguageData = {
  language: 'en',

  init(code: string) {
    LanguageData.language = languages.has(code) ? code : 'en';
    currentTexts = (languages.get(code) ?? en).label_text;
  },

  /** Updates all texts and pictures on the screen that depend on the language. Call this after a change of language. */
  updateSceneRenderers() {
    for (const component of scenes.current?.getComponentsBelow(Localized) ?? []) component.refresh();
  },

  /**
   * Returns a phrase and fills its placeholders, which all need a value. `smart_count` also decides between singular
   * and plural.
   */
  t<Key extends PhraseKey>(path: `label_text.${Key}`, ...[given]: PhraseValues<Key>): string {
    const values: Record<string, string | number> = given ?? {};
    return findPhrase(path, values.smart_count).replace(/%\{(\w+)\}/g, (place, name: string) =>
      String(values[name] ?? place),
    );
  },
};

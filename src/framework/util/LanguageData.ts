import { en, type PhraseKey } from '#data/en';
import { scenes } from '#engine/scenes';
import { Localized } from './Localized';
import { LogUtil } from './LogUtil';

const languages = new Map<string, { label_text: Record<string, string> }>([['en', en]]);

let currentTexts = en.label_text as Record<string, string>;

/**
 * Returns a phrase in the player's language. If it has singular and plural forms, `count` decides which one is used.
 */
function findPhrase(path: string, count?: string | number) {
  const phrase = currentTexts[path.replace(/^label_text\./, '')];
  if (phrase === undefined) LogUtil.warn('LanguageData', `Missing phrase: ${path}`);
  const [singular, plural] = (phrase ?? path).split(' |||| ');
  return Number(count) === 1 ? singular! : (plural ?? singular!);
}

type Texts = (typeof en)['label_text'];

/** Names of the placeholders in a phrase, such as "number" in "%{number} coins". */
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

/** The game's text in the player's language. */
export const LanguageData = {
  language: 'en',

  init(languageCode: string) {
    LanguageData.language = languages.has(languageCode) ? languageCode : 'en';
    currentTexts = (languages.get(languageCode) ?? en).label_text;
  },

  /** Refreshes everything on the screen that depends on the language. Call this after changing the language. */
  updateSceneRenderers() {
    for (const component of scenes.current?.getComponentsBelow(Localized) ?? []) component.refresh();
  },

  /**
   * Returns a phrase with its placeholders filled in. Every placeholder needs a value. `smart_count` also decides
   * between singular and plural.
   */
  t<Key extends PhraseKey>(path: `label_text.${Key}`, ...[placeholderValues]: PhraseValues<Key>): string {
    const values: Record<string, string | number> = placeholderValues ?? {};
    return findPhrase(path, values.smart_count).replace(/%\{(\w+)\}/g, (placeholder, name: string) =>
      String(values[name] ?? placeholder),
    );
  },
};

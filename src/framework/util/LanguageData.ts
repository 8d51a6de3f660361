import Polyglot from 'node-polyglot';
import { en, type PhraseKey } from '#data/en';
import { LogUtil } from './LogUtil';

const languages: Record<string, object> = { en };

const polyglot = new Polyglot({ warn: (message) => LogUtil.warn('LanguageData', message) });
polyglot.extend(en);

/** The texts of the game in the player's language. */
export const LanguageData = {
  init(code: string) {
    polyglot.replace(languages[code] ?? en);
  },

  /** `smart_count` chooses between the forms for one and for many. A missing phrase gives its own path. */
  t: (path: `label_text.${PhraseKey}`, values?: Record<string, string | number>) => polyglot.t(path, values),
};

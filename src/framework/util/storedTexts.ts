import { LogUtil } from './LogUtil';

/** Values by storage key. They are saved together: either all or none. */
type Texts = ReadonlyMap<string, string>;

/**
 * Values that could not be saved, because the storage is full or not available, and the callbacks that wait for them.
 * The game reads them from here, and tries to save them again whenever it saves something.
 */
const unsavedTexts = new Map<Texts, readonly (() => void)[]>();

export function readText(key: string): string | null {
  for (const texts of unsavedTexts.keys()) if (texts.has(key)) return texts.get(key)!;
  try {
    return localStorage.getItem(key);
  } catch (error) {
    LogUtil.warn('LocalStorage', `Cannot read ${key}: ${String(error)}`);
    return null;
  }
}

/** Saves several values. `onSaved` is called when they have been saved. If the storage is full, that may be later. */
export function writeTexts(texts: Texts, onSaved?: () => void) {
  let combined = texts;
  const waiting = onSaved ? [onSaved] : [];
  for (const [others, theirs] of unsavedTexts) {
    if (![...others.keys()].some((key) => texts.has(key))) continue;
    unsavedTexts.delete(others);
    combined = new Map([...others, ...combined]);
    waiting.push(...theirs);
  }
  unsavedTexts.set(combined, waiting);
  for (const [each, theirs] of unsavedTexts) {
    const problem = tryToWrite(each);
    if (problem === null) {
      unsavedTexts.delete(each);
      for (const tell of theirs) tell();
    } else if (each === combined) {
      const keys = [...each.keys()].join(', ');
      LogUtil.warn('LocalStorage', `Cannot save ${keys}, it waits until there is room: ${problem}`);
    }
  }
}

/** Returns null if all values were saved, otherwise the text of the error. */
function tryToWrite(texts: Texts): string | null {
  const undo: (() => void)[] = [];
  try {
    for (const [key, text] of texts) {
      if (texts.size > 1) undo.push(createUndo(key));
      localStorage.setItem(key, text);
    }
    return null;
  } catch (error) {
    // Undo the last change first, so that there is enough room for the old values.
    for (const step of undo.reverse()) step();
    return String(error);
  }
}

function createUndo(key: string) {
  const before = localStorage.getItem(key);
  return () => {
    try {
      if (before === null) localStorage.removeItem(key);
      else localStorage.setItem(key, before);
    } catch (error) {
      LogUtil.warn('LocalStorage', `Cannot bring ${key} back: ${String(error)}`);
    }
  };
}

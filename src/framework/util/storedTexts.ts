import { LogUtil } from './LogUtil';

/** Values by storage key. They are saved together: either all or none. */
type Texts = ReadonlyMap<string, string>;

/**
 * Values that could not be saved, because the storage is full or not available, and the callbacks that wait for them.
 * The game reads them from here, and tries to save them again whenever it saves something.
 */
const unsaved = new Map<Texts, readonly (() => void)[]>();

export function readText(key: string): string | null {
  for (const texts of unsaved.keys()) if (texts.has(key)) return texts.get(key)!;
  try {
    return localStorage.getItem(key);
  } catch (error) {
    LogUtil.warn('LocalStorage', `Cannot read ${key}: ${String(error)}`);
    return null;
  }
}

/** Saves several values. `onSafe` is called when they have been saved. If the storage is full, that may be later. */
export function writeTexts(texts: Texts, onSafe?: () => void) {
  let together = texts;
  const waiting = onSafe ? [onSafe] : [];
  for (const [others, theirs] of unsaved) {
    if (![...others.keys()].some((key) => texts.has(key))) continue;
    unsaved.delete(others);
    together = new Map([...others, ...together]);
    waiting.push(...theirs);
  }
  unsaved.set(together, waiting);
  for (const [each, theirs] of unsaved) {
    const problem = write(each);
    if (problem === null) {
      unsaved.delete(each);
      for (const tell of theirs) tell();
    } else if (each === together) {
      const keys = [...each.keys()].join(', ');
      LogUtil.warn('LocalStorage', `Cannot save ${keys}, it waits until there is room: ${problem}`);
    }
  }
}

/** Returns null if all values were saved, otherwise the text of the error. */
function write(texts: Texts): string | null {
  const undo: (() => void)[] = [];
  try {
    for (const [key, text] of texts) {
      if (texts.size > 1) undo.push(restorer(key));
      localStorage.setItem(key, text);
    }
    return null;
  } catch (error) {
    // Undo the last change first, so that there is enough room for the old values.
    for (const step of undo.reverse()) step();
    return String(error);
  }
}

function restorer(key: string) {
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

import { LogUtil } from './LogUtil';

/** Values by storage key, saved together: either all of them or none. */
type Texts = ReadonlyMap<string, string>;

/**
 * Values that could not be saved because the storage is full or unavailable, with the callbacks that are waiting for
 * them. The game reads these values from here, and tries to save them again whenever it saves something else.
 */
const unsavedTexts = new Map<Texts, readonly (() => void)[]>();

export function readStoredText(key: string): string | null {
  for (const texts of unsavedTexts.keys()) if (texts.has(key)) return texts.get(key)!;
  try {
    return localStorage.getItem(key);
  } catch (error) {
    LogUtil.warn('LocalStorage', `Cannot read ${key}: ${String(error)}`);
    return null;
  }
}

/**
 * Adds values to `unsavedTexts`. Unsaved values that share a key with the new ones are merged into the same group,
 * where new values replace old ones. Returns this group.
 */
function addUnsavedTexts(texts: Texts, onSaved?: () => void): Texts {
  let mergedTexts = texts;
  const callbacks = onSaved ? [onSaved] : [];
  for (const [olderTexts, olderCallbacks] of unsavedTexts) {
    const sharesKey = [...olderTexts.keys()].some((key) => texts.has(key));
    if (!sharesKey) continue;
    unsavedTexts.delete(olderTexts);
    mergedTexts = new Map([...olderTexts, ...mergedTexts]);
    callbacks.push(...olderCallbacks);
  }
  unsavedTexts.set(mergedTexts, callbacks);
  return mergedTexts;
}

/** Saves several values. `onSaved` is called once they are saved, which may be later if the storage is full. */
export function writeStoredTexts(texts: Texts, onSaved?: () => void) {
  const newTexts = addUnsavedTexts(texts, onSaved);
  for (const [textGroup, callbacks] of unsavedTexts) {
    const problem = tryToWrite(textGroup);
    if (problem === null) {
      unsavedTexts.delete(textGroup);
      for (const callback of callbacks) callback();
    } else if (textGroup === newTexts) {
      const keys = [...textGroup.keys()].join(', ');
      LogUtil.warn('LocalStorage', `Cannot save ${keys} until there is room: ${problem}`);
    }
  }
}

/** Returns null if all values were saved, otherwise the error message. */
function tryToWrite(texts: Texts): string | null {
  const undoSteps: (() => void)[] = [];
  try {
    for (const [key, text] of texts) {
      if (texts.size > 1) undoSteps.push(createUndoStep(key));
      localStorage.setItem(key, text);
    }
    return null;
  } catch (error) {
    // Undo the latest change first to make room for the old values.
    for (const undo of undoSteps.reverse()) undo();
    return String(error);
  }
}

function createUndoStep(key: string) {
  const previousText = localStorage.getItem(key);
  return () => {
    try {
      if (previousText === null) localStorage.removeItem(key);
      else localStorage.setItem(key, previousText);
    } catch (error) {
      LogUtil.warn('LocalStorage', `Cannot restore ${key}: ${String(error)}`);
    }
  };
}

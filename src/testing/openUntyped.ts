import type { UIInfoEntry } from '#data/UIInfo';
import type { UIManager } from '#framework/ui/UIManager';

/** For whoever opens views of all kinds: what each takes as its data is known there, and not to the compiler. */
export const openUntyped = (uiMng: UIManager, entry: UIInfoEntry, data?: unknown) =>
  uiMng.openUI(entry, null, false, ...([data] as unknown[] as []));

import type { UIInfoEntry } from '#data/UIInfo';
import type { UIManager } from '#framework/ui/UIManager';

/** Opens a view from code that handles all kinds of views. The compiler cannot check whether `data` fits the view. */
export const openUntyped = (uiMng: UIManager, entry: UIInfoEntry, data?: unknown) =>
  uiMng.openUI(entry, null, false, ...([data] as unknown[] as []));

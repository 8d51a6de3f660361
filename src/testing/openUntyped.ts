import type { UIInfoEntry } from '#data/UIInfo';
import type { UIManager } from '#framework/ui/UIManager';

/**
 * Opens a view from code that handles all kinds of views. The compiler cannot check whether `initData` fits the view.
 */
export const openUntyped = (uiMng: UIManager, entry: UIInfoEntry, initData?: unknown) =>
  uiMng.openUI(entry, null, false, ...([initData] as unknown[] as []));

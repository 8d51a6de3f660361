import { buildInFrames } from '#engine/prefab';
import { loadPrefab } from '#engine/prefabFiles';
import type { UIManager } from '#framework/ui/UIManager';

/** Loads the loading indicators. The game also works without them. */
export async function loadIndicators(uiMng: UIManager) {
  const loadIndicator = (name: string) => loadPrefab(`Prefabs/Loading/${name}`);
  const [indicator, buttonIndicator] = await Promise.all([
    loadIndicator('LoadingIndicator'),
    loadIndicator('LoadingIndicatorOnBtn'),
  ]);
  uiMng.loadingIndicator1 = indicator;
  uiMng.loadingIndicatorOnBtn = buttonIndicator;
  uiMng.loadingIndicator = await buildInFrames(indicator);
  uiMng.loadingIndicatorForNewPop = await buildInFrames(indicator);
  // Create the shared backdrop now to avoid a delay at the first tap.
  uiMng.getOrCreateBackdrop();
}

import { buildInFrames } from '#engine/prefab';
import { loadPrefab } from '#engine/prefabFiles';
import type { UIManager } from '#framework/ui/UIManager';

/** Loads the indicators that are shown while something is loading. The game also works without them. */
export async function loadIndicators(uiMng: UIManager) {
  const load = (name: string) => loadPrefab(`Prefabs/Loading/${name}`);
  const [indicator, small] = await Promise.all([load('LoadingIndicator'), load('LoadingIndicatorOnBtn')]);
  uiMng.loadingIndicator1 = indicator;
  uiMng.loadingIndicatorOnBtn = small;
  uiMng.loadingIndicator = await buildInFrames(indicator);
  uiMng.loadingIndicatorForNewPop = await buildInFrames(indicator);
  // Creates the shared backdrop now, so that the first tap does not have to wait for it.
  uiMng.getBackdrop();
}

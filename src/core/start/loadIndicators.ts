import { buildInFrames } from '#engine/prefab';
import { loadPrefab } from '#engine/prefabFiles';
import type { UIManager } from '#framework/ui/UIManager';

/** The indicators of all that takes time. Without them the game only shows less. */
export async function loadIndicators(uiMng: UIManager) {
  const load = (name: string) => loadPrefab(`Prefabs/Loading/${name}`);
  const [indicator, small] = await Promise.all([load('LoadingIndicator'), load('LoadingIndicatorOnBtn')]);
  uiMng.loadingIndicator1 = indicator;
  uiMng.loadingIndicatorOnBtn = small;
  uiMng.loadingIndicator = await buildInFrames(indicator);
  uiMng.loadingIndicatorForNewPop = await buildInFrames(indicator);
  // Whoever taps has no need to wait for it then.
  uiMng.findBackdrop();
}

import { loadPrefab } from '#engine/prefab';
import type { UIManager } from '#framework/ui/UIManager';

/** The cover between scenes and the indicators of all that takes time. Without them the game only shows less. */
export async function loadIndicators(uiMng: UIManager) {
  const load = (name: string) => loadPrefab(`Prefabs/Loading/${name}`);
  const [cover, indicator, small] = await Promise.all([
    load('LoadingBg'),
    load('LoadingIndicator'),
    load('LoadingIndicatorOnBtn'),
  ]);
  uiMng.loadingBgPrefab = cover;
  uiMng.loadingBg = cover();
  uiMng.loadingIndicator = indicator();
  uiMng.loadingIndicatorForNewPop = indicator();
  uiMng.loadingIndicator1 = indicator;
  uiMng.loadingIndicatorOnBtn = small;
}

import type { GameCore } from '#core/GameCore';

/** The base of the hub's managers. The hub calls `setGameCoreComplete` once the manager is built. */
export abstract class BaseManager {
  isBackground = false;
  protected readonly uiCacheDataList: (() => void)[] = [];

  constructor(readonly gameCore: GameCore) {}

  /** Managers register their listeners here. */
  setGameCoreComplete() {}

  /** Work on the screen that waits for the player's return, or for the next scene. */
  cacheUIData(work: () => void) {
    this.uiCacheDataList.push(work);
  }

  /** What was asked for last comes first. It may have to wait again. */
  judgeUICache() {
    for (const work of this.uiCacheDataList.splice(0).reverse()) work();
  }

  onSceneLoaded() {
    this.judgeUICache();
  }

  onEnterForeground() {
    this.isBackground = false;
    this.judgeUICache();
  }

  onEnterBackground() {
    this.isBackground = true;
  }

  logout() {
    this.gameCore.uiMng.removeListenerWithTarget(this);
  }
}

import type { GameCore } from '#core/GameCore';

/** The base of the hub's managers. The hub calls `setGameCoreComplete` once the manager is built. */
export abstract class BaseManager {
  isBackground = false;
  /** Work on the screen that waits for the player's return. */
  uiCacheDataList: object[] = [];

  constructor(readonly gameCore: GameCore) {}

  /** Managers register their listeners here. */
  setGameCoreComplete() {}

  judgeUICache() {
    this.uiCacheDataList = [];
  }

  cacheUIData(entry: object) {
    if (!this.uiCacheDataList.includes(entry)) this.uiCacheDataList.push(entry);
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

import type { GameCore } from '#core/GameCore';

/** Base class for managers. The game core creates them and then calls `setGameCoreComplete`. */
export abstract class BaseManager {
  isBackground = false;
  protected readonly uiCacheDataList: (() => void)[] = [];

  constructor(readonly gameCore: GameCore) {}

  /** Managers register their event listeners here. */
  setGameCoreComplete() {}

  /** Delays screen changes until the player returns to the game or the next scene has opened. */
  cacheUIData(callback: () => void) {
    this.uiCacheDataList.push(callback);
  }

  /** Makes the delayed screen changes, newest first. Some of them may be delayed again. */
  judgeUICache() {
    for (const callback of this.uiCacheDataList.splice(0).reverse()) callback();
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

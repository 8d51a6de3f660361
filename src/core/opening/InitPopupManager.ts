import { UIInfo } from '#data/UIInfo';
import { BaseManager } from '#framework/BaseManager';
import type { LaunchQuery } from '#platform/bridge/njb';
import type { VersionConfig } from '#platform/update/VersionManager';

/** What a player is told on his way into the lobby. A step may come once all before it are complete. */
export class InitPopupManager extends BaseManager {
  /** He is on his way to a table. */
  pause = false;
  // What the link says that the app was opened with
  redeemCodeData: LaunchQuery | null = null;
  inviteCodeData: LaunchQuery | null = null;
  redeemCodeComplete = false;
  inviteCodeComplete = false;
  /** The version is checked, so that the next popup may come. */
  versionUpdateComplete = false;
  promotionComplete = false;
  dailySignInComplete = false;
  rateUsComplete = false;
  // Unused today
  halloweenComplete = false;
  guideComplete = false;

  #config: VersionConfig | null = null;

  /**
   * At each entry of the lobby what has waited for it may come. The codes of links have windows of their own, which
   * nobody waits for.
   */
  enterLobby() {
    this.pause = false;
    this.redeemCodeComplete = this.inviteCodeComplete = true;
    if (this.#config) this.openVersionUpdate();
  }

  openVersionUpdate(config: VersionConfig | null = null) {
    this.#config = config ?? this.#config;
    if (this.pause || !this.redeemCodeComplete || !this.inviteCodeComplete) return;
    const { uiMng } = this.gameCore;
    const isFromLogin = uiMng.judgeLastScene(UIInfo.LOGIN_SCENE.name);
    if (this.#config && isFromLogin && uiMng.openUI(UIInfo.VERSION_UPDATE_POPUP, null, false, this.#config))
      this.#config = null;
    else this.versionUpdateComplete = true;
  }
}

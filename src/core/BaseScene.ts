import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import type { UIInfoEntry } from '#data/UIInfo';
import { input } from '#engine/input';
import { loadCode } from '#engine/prefabFiles';
import { scheduleOnce, unschedule } from '#engine/schedule';
import { BaseUI } from '#framework/ui/BaseUI';
import { VXPopUpManager } from '#framework/ui/VXPopUpManager';
import { ITarvel } from '#network/ITarvel';

/** Seconds in which a social network says who the player is. */
const PATIENCE = 10;

/** The view of a whole scene. It keeps the game's messages coming and has a layer for its popups. */
export abstract class BaseScene extends BaseUI {
  static override readonly className: string = 'BaseScene';

  /** The popups that may open here, and those that are made ready ahead. */
  protected abstract readonly arrPopUp: readonly UIInfoEntry[];
  protected readonly arrPreload: readonly UIInfoEntry[] = [];
  /** Seconds until they load: longer than a frame where nothing may come before the scene itself. */
  protected readonly preloadDelay: number = 0;
  protected startedLogin = false;
  #giveUp = () => {};

  /**
   * Before the scene opens: what it shows without a server must not fail for lack of a connection. Answers whether all
   * of it has come.
   */
  async prepare() {
    let isComplete = true;
    // Each takes the page a moment, so they do not all come in the same frame.
    for (const { res = '' } of this.arrPreload) await loadCode(res).catch(() => (isComplete = false));
    return isComplete;
  }

  override get isScene() {
    return true;
  }

  override onLoad() {
    const popups = this.node.getComponent(VXPopUpManager) ?? this.node.addComponent(VXPopUpManager);
    popups.setPopList(this.arrPopUp);
    super.onLoad();
    if (this.preloadDelay) scheduleOnce(this, this.#preloadPopups, this.preloadDelay);
    else this.#preloadPopups();
  }

  #preloadPopups() {
    const popups = this.node.getComponent(VXPopUpManager);
    for (const entry of this.arrPreload) popups?.preloadPopUp(entry);
  }

  override initComplete() {
    super.initComplete();
    const { uiMng } = this.gameCore;
    uiMng.isLoadingScene = false;
    uiMng.dispatch(Command.UI_CMD_SCENE_LOADED);
    uiMng.addListener(Command.UI_CMD_GET_FB_PROFILE_SUCCESS, this, this.onGetFBProfileSuccess);
  }

  // The social login, which the lobby offers as well

  onBtnFBLoginClicked() {
    if (!this.FBLogin()) return;
    this.gameCore.uiMng.showLoading();
    this.waitForNetwork();
    this.gameCore.dataAnalysisMng.sendData('FB_Lobby');
  }

  /** It may never say who the player is. Then he goes on in another way, and a late answer still counts. */
  protected waitForNetwork() {
    this.#giveUp = this.gameCore.gameMng.untilLogin(() => this.resetLoginStatus());
    scheduleOnce(this, this.#giveUp, PATIENCE);
  }

  /** The player may choose again. */
  protected resetLoginStatus() {
    this.startedLogin = false;
    unschedule(this, this.#giveUp);
    this.gameCore.uiMng.hideLoading();
  }

  /** Answers whether it has begun: a second tap begins no other. */
  protected FBLogin() {
    if (this.startedLogin) return false;
    this.startedLogin = true;
    this.gameCore.gameMng.fbLogin(() => {
      if (!this.isClosed) this.resetLoginStatus();
    });
    // The network may have refused at once.
    return this.startedLogin;
  }

  /** Nobody leaves his table without a word. */
  onGetFBProfileSuccess() {
    const { gameMng } = this.gameCore;
    gameMng.leaveRoom(() => gameMng.startConnectSFSLogin());
  }

  override update(dt: number) {
    if (this.hasGameCore) this.gameCore.dataAnalysisMng.update(dt);
    ITarvel.update();
  }

  /** Only apps are ended by their back key: in a browser it leaves the page, unless something would be lost. */
  protected get mayLeave() {
    return runtime.isBrowser;
  }

  /** The back key belongs to the popups first. */
  override onKeyDown(press: Parameters<BaseUI['onKeyDown']>[0]) {
    if (this.node.getComponent(VXPopUpManager)?.coversScene) return;
    // The table of whoever is in a room may still be loading.
    press.mayLeave = this.mayLeave && !ITarvel.getCurSFSRoom();
    if (!this.mayLeave) super.onKeyDown(press);
  }

  override onBackButtonClk() {}
  // A scene makes no sound when it comes or goes.
  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}

  /** The next scene has music of its own, or none. */
  override onDisable() {
    if (this.hasGameCore) this.gameCore.gameMng.stopAudioBg();
  }

  override onDestroy() {
    input.off('keydown', this.onKeyDown, this);
    super.onDestroy();
  }
}

import { runtime } from '#data/Config';
import { page } from '#engine/page';
import { above } from '#framework/above';
import type { BaseManager } from '#framework/BaseManager';
import { UIManager } from '#framework/ui/UIManager';
import { CommonUtil } from '#framework/util/CommonUtil';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from './GameCore';
import { GameManager } from './GameManager';
import { UserManager } from './UserManager';

let current: Hub | null = null;

/**
 * The game's hub as it stands behind `GameCore`. The start scene builds it, and it lives until
 * the player comes back there.
 */
export class Hub {
  readonly os = runtime.os;
  readonly gameVersion = runtime.isInstantGame ? '1.3.9' : '1.0.9';
  readonly hotfixVersion = `${this.gameVersion}.0`;
  readonly deviceModel = '';
  readonly deviceId = CommonUtil.getDeviceId();

  readonly gameMng: GameManager;
  readonly uiMng: UIManager;
  readonly rummyAIMng: InstanceType<typeof above.RummyAIManager>;
  /** Nobody takes reports yet. */
  readonly dataAnalysisMng = { gameBaseData: [], sendData() {} };
  userMng: UserManager | null = null;

  constructor() {
    current?.logout();
    // eslint-disable-next-line @typescript-eslint/no-this-alias -- the next one has to know it
    current = this;
    const gameCore = this.gameCore;
    ITarvel.init();
    ITarvel.setGameCore(gameCore);
    this.uiMng = new UIManager(gameCore);
    this.gameMng = new GameManager(gameCore);
    this.rummyAIMng = new above.RummyAIManager(gameCore);
    for (const manager of this.#managers) manager.setGameCoreComplete();
    page.on('hide', this.onEnterBackground, this).on('show', this.onEnterForeground, this);
  }

  /** Shops, friends and the lobby bring their managers along when they come; until then nobody asks for them. */
  get gameCore(): GameCore {
    return this as unknown as GameCore;
  }

  /** The first one is told first: it brings back what was held, before anybody else knows of the return. */
  get #managers(): readonly BaseManager[] {
    return [this.gameMng, this.uiMng, this.userMng, this.rummyAIMng].filter((manager) => manager !== null);
  }

  onEnterBackground() {
    for (const manager of this.#managers) manager.onEnterBackground();
  }

  onEnterForeground() {
    for (const manager of this.#managers) manager.onEnterForeground();
  }

  logined() {
    this.userMng?.logout();
    this.userMng = new UserManager(this.gameCore);
    this.userMng.setGameCoreComplete();
  }

  logout() {
    page.off('hide', this.onEnterBackground, this).off('show', this.onEnterForeground, this);
    for (const manager of this.#managers) manager.logout();
  }
}

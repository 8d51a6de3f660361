import { runtime } from '#data/Config';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import type { Label } from '#engine/label';
import { hasPrefab, loadPrefab } from '#engine/prefab';
import { preloadScene } from '#engine/scenes';
import type { ProgressBar } from '#framework/widgets/progress';
import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';
import { loadIndicators } from './loadIndicators';
import { StartScene } from './StartScene';

const { CONNECTION_LOST, RECONNECTING, CHIPS_FLY_EFFECT, GIN_RUMMY_MATCH, GUIDE_TIP_2_POPUP } = UIInfo;

/** The first windows of the lobby: the host of instant games shows the game once it has loaded. */
const POPUPS: readonly UIInfoEntry[] = [
  CONNECTION_LOST,
  RECONNECTING,
  CHIPS_FLY_EFFECT,
  UIInfo.GIN_RUMMY_LOBBY_CLASSIC,
  UIInfo.GIN_RUMMY_LOBBY_STRAIGHT,
  UIInfo.GIN_RUMMY_LOBBY_PRIVATE,
  GIN_RUMMY_MATCH,
  UIInfo.GIN_RUMMY_MATCH_TOURNAMENT,
  UIInfo.GIN_RUMMY_VIP_WHEEL_VIEW,
  UIInfo.GIN_RUMMY_WHEEL_PAID_VIEW,
  GUIDE_TIP_2_POPUP,
];
const SCENES = [UIInfo.LOBBY_SCENE, UIInfo.GIN_RUMMY_SCENE];

/** The bar shows from the beginning that something goes on. */
const LEAST = 0.1;

/** The start screen of the instant game, whose host says who plays: it loads all that comes first, and logs in. */
export class FBLoginScene extends StartScene {
  static override readonly className: string = 'FBLoginScene';

  progressBar!: ProgressBar;
  progressLabel!: Label;
  protected override readonly arrPopUp = [UIInfo.ALERT];

  override onLoad() {
    this.uiKey = UIInfo.FB_LOGIN_SCENE.name;
    super.onLoad();
    this.node.addComponent(BaseSceneAudio);
    void this.#loadAll();
  }

  async #loadAll() {
    const popups = runtime.isInstantGame ? POPUPS.filter(({ res = '' }) => hasPrefab(res)) : [];
    const loads = [
      ...SCENES.map(({ name }) => preloadScene(name)),
      ...popups.map(({ res = '' }) => loadPrefab(res)),
    ];
    let count = 0;
    const show = () => this.#show(count++ / loads.length);
    show();
    // What does not come is asked for again when it is opened.
    await Promise.allSettled(loads.map((load) => load.finally(show)));
    if (!this.isDestroyed) this.#begin();
  }

  #show(share: number) {
    if (this.isDestroyed) return;
    this.progressBar.progress = Math.max(share, LEAST);
    this.progressLabel.string = `${Math.floor(share * 100)}%`;
  }

  #begin() {
    this.firstSceneInit(() => this.#logIn());
    this.progressBar.node.active = this.progressLabel.node.active = false;
    const { uiMng } = this.gameCore;
    loadIndicators(uiMng).then(
      () => !this.node.isDestroyed && uiMng.showLoading(),
      () => {},
    );
  }

  #logIn() {
    const player = globalThis.FBInstant?.player;
    if (runtime.isInstantGame && player)
      this.gameCore.gameMng.onFBProfile({ id: player.getID(), name: player.getName(), token: '' });
    else this.FBLogin();
  }
}

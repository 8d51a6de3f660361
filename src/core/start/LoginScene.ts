import { runtime } from '#data/Config';
import { UIInfo } from '#data/UIInfo';
import { RUMMY_MODE } from '#data/VornixConfig';
import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import { prepareScene } from '#engine/scenes';
import { scheduleOnce } from '#engine/schedule';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { above } from '#framework/above';
import type { TextButton } from '#framework/pieces/buttons';
import { LocalStorage } from '#framework/util/LocalStorage';
import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';
import { RummyRoler } from '#model/RummyRoler';
import { ITarvel } from '#network/ITarvel';
import { JSDelegate } from '#platform/bridge/JSDelegate';
import { BaseScene } from '../BaseScene';
import { Hub } from '../Hub';
import { keepScreenOn } from './keepScreenOn';
import { loadIndicators } from './loadIndicators';
import { moveSky, wakeRobot } from './startMotion';
import { tellAppOfStart } from './tellAppOfStart';

/** The start screen: log in, or play against the computer. */
export class LoginScene extends BaseScene {
  static override readonly className: string = 'LoginScene';

  rays!: Node;
  clouds!: Node[];
  /** Sparks that light up on the logo. */
  glitter!: Skeleton;
  fbLoginBtnNode!: Button;
  guestLoginBtnNode!: Button;
  offlineBtnNode!: TextButton;
  btnSoundOn!: Button;
  btnSoundOff!: Button;
  lblVersion!: Label;
  /** Covers the screen between scenes. It comes with the first, which may be left at once. */
  loadingBgPrefab!: Prefab;

  protected override readonly arrPopUp = [UIInfo.ALERT];
  protected override readonly arrPreload = [UIInfo.ALERT];
  #hub!: Hub;

  /** Coming back here means a fresh start: with a hub of its own. */
  override onLoad() {
    this.uiKey = UIInfo.LOGIN_SCENE.name;
    super.onLoad();
    this.node.addComponent(JSDelegate);
    this.node.addComponent(BaseSceneAudio);
    this.#hub = new Hub();
    this.gameCore = this.#hub.gameCore;
    const { uiMng, dataAnalysisMng } = this.gameCore;
    uiMng.curSceneKey = this.uiKey;
    uiMng.loadingBgPrefab = this.loadingBgPrefab;
    uiMng.loadingBg = this.loadingBgPrefab();
    dataAnalysisMng.sendData('Open_LoginPage');
    tellAppOfStart();
    if (!runtime.isBrowser) keepScreenOn();
    this.lblVersion.string = `Version ${this.gameCore.gameVersion}`;
    this.#showSound();
    moveSky(this.rays, this.clouds);
    this.node.on('VX_Version_Check', this.onVersionChecked, this);
  }

  onVersionChecked() {
    scheduleOnce(this, this.#prepare, 1);
  }

  /** Whoever wants to play finds the table ready. */
  #prepare() {
    void prepareScene(UIInfo.GIN_RUMMY_SCENE.name).then((table) => table?.getComponent(BaseScene)?.prepare());
    loadIndicators(this.gameCore.uiMng).catch(() => {});
    this.glitter.path = 'logo';
    this.glitter.play('animation', true);
    void wakeRobot(this.offlineBtnNode);
  }

  onBtnSoundClicked() {
    const { gameMng } = this.#hub;
    gameMng.sound = !gameMng.sound;
    this.#showSound();
  }

  #showSound() {
    const { sound } = this.#hub.gameMng;
    this.btnSoundOn.node.active = sound;
    this.btnSoundOff.node.active = !sound;
  }

  onBtnFBLoginClicked() {
    this.#sayNoServer();
  }

  onBtnGuestLoginClicked() {
    this.#sayNoServer();
  }

  #sayNoServer() {
    this.#hub.gameMng.showAlert(
      'There is no game server yet to play with others. Training needs none: play against the computer.',
      'Online play',
    );
  }

  /** Leaves the app. A browser's page is not the game's to close. */
  override onBackButtonClk() {
    if (runtime.isBrowser) return;
    const leave = () => globalThis.close();
    this.#hub.gameMng.showAlert('Are you sure you want to leave the game?', 'Quit Game', 2, leave);
  }

  /** Without a login the player is whoever played on this device last. */
  onTrainingBtnClick() {
    const { OFFLINE_USER_NAME, OFFLINE_USER_ICON, OFFLINE_USER_FACEBOOK_ID } = LocalStorage.keys;
    const stored = (key: string) => LocalStorage.getLocalData(key);
    ITarvel.rummyMode = RUMMY_MODE.VS_COMPUTER;
    const player = (ITarvel.player ??= new above.TarvelPlayer());
    player.gameCore = this.gameCore;
    player.initWithOfflineUserData({
      name: stored(OFFLINE_USER_NAME) || 'Guest',
      icon: stored(OFFLINE_USER_ICON) || '0',
      facebookID: stored(OFFLINE_USER_FACEBOOK_ID) ?? '',
    });
    player.setRummyRole(new RummyRoler({ name: 'Guest', playerId: 1, variables: { n: { value: 'Guest' } } }));
    player.trProfile.strTRID = player.userId;
    this.#hub.logined();
    player.isOffline = true;
    ITarvel.room = ITarvel.lastRoom = new above.RummyRoom();
    this.gameCore.dataAnalysisMng.sendData('Enter_Offline_Loginpage');
    this.gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_SCENE);
  }
}

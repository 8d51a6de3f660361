import { BaseScene } from '#core/BaseScene';
import { moveSky } from '#core/start/startMotion';
import { Command } from '#data/Command';
import { popupsOf, UIInfo } from '#data/UIInfo';
import { RUMMY_MODE } from '#data/VornixConfig';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { prepareScene } from '#engine/scenes';
import { scheduleOnce } from '#engine/schedule';
import { above } from '#framework/above';
import type { Portrait } from '#framework/pieces/portrait';
import { getHeadIcon } from '#game/table/seats/headIcon';
import { RummyRoler } from '#model/RummyRoler';
import { ITarvel } from '#network/ITarvel';
import type { LobbyCreditBar } from './widgets/LobbyCreditBar';

/** The lounge music stays behind what the player does. */
const VOLUME = 0.4;

/** Where the player is between two games. */
export class RezUrideLobbyScene extends BaseScene {
  static override readonly className: string = 'RezUrideLobbyScene';

  rays!: Node;
  clouds!: Node[];
  portrait!: Portrait;
  nameLabel!: Label;
  creditBar!: LobbyCreditBar;

  protected override readonly arrPopUp = popupsOf('L');
  protected override readonly arrPreload = [
    UIInfo.GIN_RUMMY_MATCH,
    UIInfo.ALERT,
    UIInfo.SETTING,
    UIInfo.RECONNECTING,
    UIInfo.CONNECTION_LOST,
  ];

  override initComplete() {
    const { uiMng, gameMng } = this.gameCore;
    ITarvel.rummyMode = RUMMY_MODE.NONE;
    this.#showPlayer();
    for (const change of [Command.UI_CMD_HEAD_ICON_CHANGE, 'getUserInfoInzone'])
      uiMng.addListener(change, this, this.#showPlayer);
    uiMng.addListener('RoomJoin', this, this.#onRoomJoin);
    // Back to a game that goes on: the lobby is never seen.
    if (gameMng.openGameScene()) return;
    super.initComplete();
    moveSky(this.rays, this.clouds);
    gameMng.playAudioBg('background', VOLUME);
    scheduleOnce(this, this.#prepareTable, 1);
    gameMng.handleLaunchQuery();
  }

  #prepareTable() {
    void prepareScene(UIInfo.GIN_RUMMY_SCENE.name);
  }

  #showPlayer() {
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    this.portrait.face = getHeadIcon(player);
    this.portrait.level = player.trProfile.nLevel;
    this.nameLabel.string = player.strTRName;
  }

  /** The search for a rival goes on to its table by itself, and one that was given up leads to none. */
  #onRoomJoin() {
    if (!this.gameCore.gameMng.isMatching) scheduleOnce(this, this.#openTable, 0.3);
  }

  #openTable() {
    this.gameCore.gameMng.openGameScene();
  }

  onBtnPlayClicked() {
    const { gameMng, userMng } = this.gameCore;
    if (!gameMng.openGameScene()) userMng?.playRezUride(1, 1, false, 50, 0, 1, 0.9);
  }

  /** Against the computer, under the player's own name. */
  onTrainingBtnClick() {
    const { uiMng } = this.gameCore;
    if (uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_MATCH)) return;
    ITarvel.rummyMode = RUMMY_MODE.VS_COMPUTER;
    ITarvel.getCurPlayer()?.setRummyRole(new RummyRoler({ name: 'Trainer', playerId: 1, variables: {} }));
    ITarvel.room = ITarvel.lastRoom = new above.RummyRoom();
    uiMng.openUI(UIInfo.GIN_RUMMY_SCENE);
  }

  override onDestroy() {
    if (this.hasGameCore) this.gameCore.gameMng.stopAudioBg();
    super.onDestroy();
  }
}

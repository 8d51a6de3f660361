import { BaseScene } from '#core/BaseScene';
import { playAlone } from '#core/rooms/playAlone';
import { moveSky } from '#core/start/startMotion';
import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import { popupsOf, UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { RUMMY_MODE } from '#data/VornixConfig';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { prepareScene } from '#engine/scenes';
import { scheduleOnce } from '#engine/schedule';
import type { Portrait } from '#framework/pieces/portrait';
import { EdgePanels } from '#framework/ui/EdgePanels';
import { getHeadIcon } from '#game/table/seats/headIcon';
import { ITarvel } from '#network/ITarvel';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';
import type { LobbyBook } from './book/LobbyBook';
import { hasGames } from './scene/hasGames';
import type { LobbyModeButton } from './scene/LobbyModeButton';
import { sendLobbyMessage } from './scene/requests';
import type { LobbyCreditBar } from './widgets/LobbyCreditBar';

/** The lounge music stays behind what the player does. */
const VOLUME = 0.4;
const SLIDE = 0.2;
const TOURNAMENT = 4;

/** Where the player is between two games. */
export class RezUrideLobbyScene extends BaseScene {
  static override readonly className: string = 'RezUrideLobbyScene';

  rays!: Node;
  clouds!: Node[];
  portrait!: Portrait;
  nameLabel!: Label;
  creditBar!: LobbyCreditBar;
  book!: LobbyBook;
  playNow!: LobbyModeButton;

  topPanel!: Node;
  leftPanel!: Node;
  rightPanel!: Node;
  bottomPanel!: Node;
  #panels!: EdgePanels;

  protected override readonly arrPopUp = popupsOf('L');
  protected override readonly arrPreload = [
    UIInfo.GIN_RUMMY_MATCH,
    UIInfo.ALERT,
    UIInfo.SETTING,
    UIInfo.RECONNECTING,
    UIInfo.CONNECTION_LOST,
    UIInfo.GIN_RUMMY_LOBBY_CLASSIC,
  ];

  override onLoad() {
    super.onLoad();
    this.#panels = new EdgePanels({
      top: [this.topPanel],
      left: [this.leftPanel],
      right: [this.rightPanel],
      bottom: [this.bottomPanel],
    });
    this.#panels.hide();
  }

  override initComplete() {
    const { uiMng, gameMng, initPopupMng, lobbyWorkFlow, dataAnalysisMng } = this.gameCore;
    // What opens by itself waits for what the server has to tell.
    lobbyWorkFlow.stopFlows = true;
    sendLobbyMessage(this.gameCore);
    ITarvel.rummyMode = RUMMY_MODE.NONE;
    this.#showPlayer();
    for (const change of [Command.UI_CMD_HEAD_ICON_CHANGE, 'getUserInfoInzone'])
      uiMng.addListener(change, this, this.#showPlayer);
    uiMng.addListener('RoomJoin', this, this.#onRoomJoin);
    // Back to a game that goes on: the lobby is never seen.
    if (gameMng.openGameScene()) return;
    super.initComplete();
    uiMng.isEnterScene = false;
    initPopupMng.enterLobby();
    uiMng.addListener(Command.UI_CMD_BACK_TO_LOBBY, this, this.#onLobbyPopupClosed);
    this.#panels.slideIn(SLIDE);
    moveSky(this.rays, this.clouds);
    gameMng.playAudioBg('background', VOLUME);
    scheduleOnce(this, this.#prepareTable, 1);
    gameMng.handleLaunchQuery();
    dataAnalysisMng.sendData('Enter_Lobby');
    if (uiMng.isBackFromTableGameScene()) this.#onBackFromGame();
  }

  #onBackFromGame() {
    const { gameMng, userMng } = this.gameCore;
    gameMng.judgeBroken();
    const player = ITarvel.getCurPlayer();
    if (player) userMng?.getUserInfo(player.userId);
    if (!this.book.showNextBook() && gameMng.roomType === TOURNAMENT) this.onTournamentBtnClick();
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

  override update(dt: number) {
    super.update(dt);
    if (this.hasGameCore) this.gameCore.lobbyWorkFlow.update();
  }

  // The panels make room for what takes the lobby's place

  hideLobbyUIAnimation() {
    this.#panels.slideOut(SLIDE);
  }

  showLobbyUIAnimation() {
    this.#panels.slideIn(SLIDE);
  }

  #onLobbyPopupClosed(isLobbyNext: boolean) {
    if (isLobbyNext) this.showLobbyUIAnimation();
  }

  #openMode(entry: UIInfoEntry, event?: DataAnalysisKey) {
    const { uiMng, dataAnalysisMng } = this.gameCore;
    const holder = uiMng.openUI(entry);
    if (!holder) return;
    holder.onFailure = () => {
      this.showLobbyUIAnimation();
      uiMng.tellNotLoaded();
    };
    this.hideLobbyUIAnimation();
    if (event) dataAnalysisMng.sendData(event);
  }

  // Ways to play

  onBtnClassicClk() {
    if (hasGames(this.gameCore)) this.#openMode(UIInfo.GIN_RUMMY_LOBBY_CLASSIC, 'Classic_Lobby');
  }

  onBtnStraightClk() {
    if (hasGames(this.gameCore)) this.#openMode(UIInfo.GIN_RUMMY_LOBBY_STRAIGHT, 'RezUride_Lobby');
  }

  onBtnPrivateClk() {
    if (hasGames(this.gameCore)) this.#openMode(UIInfo.GIN_RUMMY_LOBBY_PRIVATE, 'Private_Lobby');
  }

  onTournamentBtnClick() {
    this.#openMode(UIInfo.GIN_RUMMY_TOURNAMENT_LOBBY_VIEW);
  }

  onTrainingBtnClick() {
    if (!this.gameCore.uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_MATCH))
      playAlone(this.gameCore, RUMMY_MODE.VS_COMPUTER);
  }

  // What else there is

  onBtnFriendClk() {
    this.gameCore.uiMng.openUI(UIInfo.FRIENDS_VIEW);
  }

  onBtnSuitClk() {
    this.gameCore.uiMng.openUI(UIInfo.MYSELF_PLAYER_INFO)?.openModeByIndex(1);
  }

  onStoreBtnClk() {
    this.gameCore.uiMng.openUI(UIInfo.STORE);
  }

  /** Only apps end: a page is left by its own way. */
  override onBackButtonClk() {
    if (!runtime.isBrowser) this.gameCore.uiMng.openUI(UIInfo.QUIT_GAME_POPUP);
  }

  override onDestroy() {
    if (this.hasGameCore) this.gameCore.gameMng.stopAudioBg();
    super.onDestroy();
  }
}

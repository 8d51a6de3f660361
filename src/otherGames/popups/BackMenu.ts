import type { TextButton } from '#framework/pieces/buttons';
import { BaseEdgePopup } from '#framework/ui/BaseEdgePopup';
import { ITarvel } from '#network/ITarvel';
import type { Events } from '#network/protocol/types';
import { askForWindow } from '../askForWindow';
import { currentPlayer } from '../table/current';

/** The menu of a table: leave it, stand up now or after the round, play at another one, or read the rules. */
export class BackMenu extends BaseEdgePopup {
  static override readonly className: string = 'BackMenu';

  btnLobby!: TextButton;
  btnStandUp!: TextButton;
  btnStandUpNext!: TextButton;
  btnSwitchTable!: TextButton;
  btnTableRule!: TextButton;

  override onLoad() {
    super.onLoad();
    const player = currentPlayer();
    const isWatcher = player?.role?.isWatcher() ?? player?.rummyrole?.isWatcher() ?? true;
    // In those games nobody leaves before the end.
    const mayStand = !isWatcher && !ITarvel.isDealMode() && !ITarvel.isPoolMode();
    this.btnStandUp.interactable = this.btnStandUpNext.interactable = mayStand;
    this.btnStandUpNext.node.active = !ITarvel.isDealMode() && !ITarvel.isPoolMode();
  }

  override initComplete() {
    super.initComplete();
    ITarvel.addListener('UserStandUp', this, this.onUserStandUp);
    ITarvel.addListener('RoomJoin', this, () => this.closeUI());
  }

  override onDestroy() {
    ITarvel.removeListenerWithTarget(this);
    super.onDestroy();
  }

  /** Until the server has let the player go nothing else can be done. */
  onLobbyBtnClk() {
    const { btnLobby, btnStandUp, btnStandUpNext, btnSwitchTable, btnTableRule } = this;
    for (const button of [btnLobby, btnStandUp, btnStandUpNext, btnSwitchTable, btnTableRule])
      button.interactable = false;
    this.canClose = false;
    this.gameCore.gameMng.leaveRoom();
  }

  onBtnStandUpClk() {
    this.btnStandUp.interactable = false;
    ITarvel.sendMsg('standup');
  }

  onBtnStandUpNextRoundClk() {
    ITarvel.sendMsg('sunr');
    this.closeUI();
  }

  onBtnSwitchTableClk() {
    askForWindow('SWITCH_TABLE_POPUP');
    this.closeUI(false);
  }

  onBtnTableRulesClk() {
    this.gameCore.gameMng.openTableRules();
  }

  onUserStandUp(_: string, { user }: Events['UserStandUp']) {
    if (user.name === currentPlayer()?.userId) this.closeUI();
  }
}

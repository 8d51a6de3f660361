import type { SoundName } from '#core/SoundName';
import { TABLE_STATE, UI_TABLE_STATE, USER_ACTION } from '#data/VornixConfig';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { LogUtil } from '#framework/util/LogUtil';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { MsgPop } from '#otherGames/widgets/MsgPop';
import { ITarvel } from '#network/ITarvel';
import type { Events } from '#network/protocol/types';
import { currentPlayer, currentRoom, currentTable } from '../current';
import { hear, type Heard3 } from '../messages';
import type { ActionData, ActionName, Step } from './actions';
import type { ActionPool } from './ActionPool';
import type { PotLimitBar } from './PotLimitBar';
import type { TableDealer } from './TableDealer';
import type { ThreeCardSeat } from './ThreeCardSeat';

const { READY, START, DEAL, RUNNING, POT_LIMIT, SHOW, RESULT, AWARD, FINISH } = UI_TABLE_STATE;

const SEATS = 5;

/** State of the table view after each step. */
const STATES: Partial<Record<Step, UI_TABLE_STATE>> = {
  startdeal: DEAL,
  dealfinish: RUNNING,
  potlimitfinish: POT_LIMIT,
  showfinish: SHOW,
  resultfinish: RESULT,
  awardsfinish: AWARD,
  expfinish: FINISH,
};

const MOVES: Partial<Record<number, ActionName>> = {
  [USER_ACTION.BET]: 'UserBet',
  [USER_ACTION.SIDE_SHOW]: 'UserBetSide',
  [USER_ACTION.SHOW]: 'UserBetShow',
  [USER_ACTION.SEEN]: 'UserSeen',
};

/** The view of a three-card table: its seats, its dealer, and the actions that each message starts. */
export class ThreeCardController extends BaseComponent {
  static override readonly className: string = 'ThreeCardController';

  arrSeat!: readonly ThreeCardSeat[];
  dealer!: TableDealer;
  potLimitBar!: PotLimitBar;
  /** Hint for spectators. */
  tableLowBar!: Node;
  lblLowTips!: Label;
  pool!: ActionPool;
  /** Creates a speech bubble. */
  pfbMsg!: () => MsgPop;
  state: UI_TABLE_STATE = UI_TABLE_STATE.INVALID;
  /** Whether the result waits until the cards have been seen. */
  bWaitShow = false;
  #isSideShow = false;

  override initComplete() {
    this.pool.controller = this;
    ITarvel.addListener('RoomJoin', this, this.onRoomJoin);
    hear('starttime', this, this.onRoundReady);
    hear('start', this, (command, data) => this.#run('BetBoot', command, data, START));
    hear('gamble', this, this.onGamble);
    hear('next', this, (command, data) => this.#run('UserNext', command, data));
    hear('see', this, (command, { id }) => this.#run('UserSeeCard', command, { id }));
    hear('show', this, (command, data) => {
      if (data.is_limit) this.#run('TablePotLimit', command, data);
      this.#run('UserShowCard', command, data);
    });
    hear('cpool', this, (command, { num, arrWinerID, arrLoserID }) => {
      const data = { num, arrWinerID, arrLoserID };
      // All others have packed. No cards are shown in this case, so the result has to be started here.
      if (currentTable()?.bIsUserPack) this.#run('TableShowResult', command, data);
      this.#run('TableShowAwards', command, data);
    });
    hear('finish', this, (command, { roundID }) => this.#run('UserExp', command, { roundID }));
    hear('jis', this, (command) => this.#run('TableSet', command, {}));
    this.#hearSteps();
    ITarvel.addListener('UserSitDown', this, this.onSitDown);
    ITarvel.addListener('UserEnterRoom', this, this.onSitDown);
    ITarvel.addListener('UserStandUp', this, this.onStandUp);
    ITarvel.addListener('UserExitRoom', this, this.onStandUp);
    ITarvel.addListener('PublicMessage', this, this.onMessage);
    ITarvel.addListener('sendmessage', this, (command, data) => {
      if (!data.cmd) this.onMessage(command, data);
    });
    this.onRoomJoin();
  }

  onRoomJoin() {
    const table = currentTable();
    if (!table) return;
    table.contrller = this;
    this.refreshAll();
  }

  override onDestroy() {
    ITarvel.removeListenerWithTarget(this);
    super.onDestroy();
  }

  #run(name: ActionName, command: string, data: ActionData, state = this.state) {
    this.state = state;
    this.pool.runAction(name, command, data);
  }

  /**
   * Starts the next action after two of the steps: the deal after the boots (antes), and the result after the cards are
   * shown.
   */
  #hearSteps() {
    const after = (step: Step, name: ActionName) =>
      ITarvel.addListener(step as never, this, (_: string, data: ActionData) => this.#run(name, step, data));
    after('startdeal', 'DealCard');
    after('showfinish', 'TableShowResult');
  }

  onStep(step: Step) {
    this.state = STATES[step] ?? this.state;
  }

  playSound(name: SoundName) {
    this.gameCore.gameMng.playAudioEffect(name);
  }

  onRoundReady(command: string, { roundID }: Heard3<'starttime'>) {
    this.#run('TableReset', command, { roundID }, READY);
    this.dealer.onRoundReady();
    for (const seat of this.arrSeat) seat.onRoundReady();
  }

  onGamble(command: string, data: Heard3<'gamble'>) {
    const { action, playerId } = data;
    const move = MOVES[action];
    if (move) this.#run(move, command, data);
    if (action === USER_ACTION.SIDE_SHOW_ACCEPT) this.#isSideShow = true;
    if (action !== USER_ACTION.PACK) return;
    if (this.#isSideShow) this.#endSideShow(command, playerId);
    else this.#run('UserPack', command, data);
  }

  /** Shows the result of a side show. The player who packs after it had the weaker hand. */
  #endSideShow(command: string, loser: number) {
    const { sshowID = 0, ssideID = 0 } = currentTable() ?? {};
    const data = { arrWinerID: [loser === sshowID ? ssideID : sshowID], arrLoserID: [loser] };
    this.#isSideShow = false;
    this.#run('UserSideResult', command, data);
    this.#run('UserSidePack', command, data);
  }

  onDealCard(seatId: number) {
    this.arrSeat[seatId]?.onCardArrived();
  }

  showTurn(playerId: number) {
    for (const seat of this.arrSeat) {
      if (seat.playerId === playerId) seat.onUserActive();
      else seat.onUserSilent();
    }
    if (this.ownSeat?.playerId === playerId) this.playSound('myturn');
  }

  getSeatWithPlayerId(playerId: number) {
    return this.arrSeat.find((seat) => seat.playerId === playerId && seat.trUser) ?? null;
  }
  getSeatWithUserId(userId: string) {
    return this.arrSeat.find(({ trUser }) => trUser?.userId === userId) ?? null;
  }
  getDisplayNameWithPlayerId(playerId: number) {
    return this.getSeatWithPlayerId(playerId)?.trUser?.strTRName ?? '';
  }
  get ownSeat() {
    return this.getSeatWithUserId(currentPlayer()?.userId ?? '');
  }
  get seats() {
    return this.arrSeat;
  }

  /** Cancels all actions and shows the current state of the table. */
  reset() {
    this.pool.removeAll();
    for (const seat of this.arrSeat) seat.onRoundReady();
    this.refreshAll();
  }

  /** Shows a table whose round went on without the player. */
  takeOver() {
    const table = currentTable();
    this.refreshAll();
    if (table?.state === TABLE_STATE.READY) this.onRoundReady('starttime', { i: table.cdTime });
    if (table?.state === TABLE_STATE.FINISH) this.dealer.tablePool.onRoundReady();
  }

  /** Updates all seats. The player sits at the bottom, the others follow in turn order. */
  refreshAll() {
    const table = currentTable();
    if (!table) return;
    const first = table.getBeginPlayerID();
    this.arrSeat.forEach((seat, index) => {
      seat.playerId = ((first - 1 + index) % SEATS) + 1;
      const user = table.getUserWithPlayerID(seat.playerId);
      if (user) seat.onUserSitDown(user);
      else seat.onUserStandUp();
      seat.updateGameCrown();
    });
    if (table.state === TABLE_STATE.RUNNING) this.#resume();
    this.dealer.onRoundRefresh();
    this.tableLowBar.active = currentPlayer()?.role?.isWatcher() ?? true;
    this.updateLowTipsLabel();
  }

  #resume() {
    const table = currentTable()!;
    this.state = RUNNING;
    for (const seat of this.arrSeat) seat.onRoundRefresh();
    this.showTurn(table.nextID === table.lastID ? 0 : table.nextID);
    if (table.sshowID > 0)
      for (const id of [table.sshowID, table.ssideID]) this.getSeatWithPlayerId(id)?.onUserSide();
    this.#logRound();
  }

  /**
   * Logs the state of a resumed round. C marks the seat whose turn it is, S the one that asked for a side show, and R
   * the one that was asked.
   */
  #logRound() {
    const { nextID, sshowID, ssideID } = currentTable()!;
    const marks = { C: nextID, S: sshowID, R: ssideID };
    const partners = currentTable()!.getPartnerIDList();
    const seats = this.arrSeat.flatMap(({ playerId, trUser }) => {
      if (!trUser) return [];
      const mark = Object.entries(marks).flatMap(([letter, id]) => (id === playerId ? letter : []));
      const state = partners.includes(playerId) ? `in state ${trUser.role?.state}` : 'waits';
      return [`${mark.join('')}${playerId} ${trUser.strTRName} ${state}`];
    });
    LogUtil.info('TableSetAction', `Pot ${currentRoom()?.profile.nPool ?? 0}: ${seats.join(', ')}`);
  }

  updateLowTipsLabel() {
    this.lblLowTips.string = currentTable()?.isTableFull
      ? 'The table is full: you watch.'
      : 'Take a seat to play.';
  }

  onSitDown(_: string, { user }: Events['UserSitDown']) {
    this.refreshAll();
    const seat = this.getSeatWithUserId(user.name);
    LogUtil.info(
      'UserSitDownAction',
      ` User Sit Down : ${user.name} Seat : ${seat ? seat.seatId : 'Not Found!'}`,
    );
    this.dealer.onUserSitDown(user);
  }

  onStandUp(_: string, { user }: Events['UserStandUp']) {
    this.dealer.onUserStandUp(user);
    this.refreshAll();
  }

  /** Shows a chat message above the seat of the sender for a few seconds. */
  onMessage(command: string, { id, msg }: { id: string | number; msg: string }) {
    const seat = this.getSeatWithUserId(String(id));
    if (!seat || currentRoom()?.msgHistory.isBlocked(String(id))) return;
    const bubble = this.pfbMsg();
    if (seat.seatId === 0) bubble.node.setPosition(-118, 128);
    else bubble.node.setPosition(-2, 116);
    seat.node.add(bubble);
    bubble.setPopText(msg, command === 'sendmessage');
  }
}

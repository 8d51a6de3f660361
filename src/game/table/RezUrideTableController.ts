import { Command } from '#data/Command';
import { UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import { stopActions } from '#engine/actions';
import { unschedule } from '#engine/schedule';
import { chooseDeck } from '#game/hand/getCardPicture';
import { ITarvel } from '#network/ITarvel';
import { serverMoves } from './moves';
import { resync } from '#game/table/messages/resync';
import { countDown, rounds } from '#game/table/messages/rounds';
import type { RummyTable } from './RummyTable';
import { seatAll, seating } from '#game/table/messages/seating';
import { startTraining } from './startTraining';
import { TableView } from './TableView';
import { turns } from '#game/table/messages/turns';

const { INIT, WAIT, READY, FINISH } = UI_RUMMYTABLE_STATE;

/**
 * Turns every message into what the table shows: `rounds` leads a hand from the countdown to its end, `turns` what both
 * do in it, `seating` who sits where, and `resync` rebuilds all of it.
 */
export class RezUrideTableController extends TableView {
  static override readonly className: string = 'RezUrideTableController';

  override initComplete() {
    const table = ITarvel.getCurTable();
    if (!table) return;
    this.showLoading(false);
    for (const seat of this.seats) seat.table = this;
    this.#listen();
    this.#show(table);
  }

  /** The record of a room outlives the table on the screen, and the next one may come to the same screen. */
  #show(table: RummyTable) {
    if (table !== this.table) {
      this.#release();
      this.roundId = 0;
    }
    this.table = table;
    table.contrller = this;
    // The lessons speak of the cards as everybody knows them.
    chooseDeck(ITarvel.isGuideMode() ? 1 : (this.gameCore.userMng?.cardBgId ?? 1));
    for (const bar of this.countdownTimeBars) bar.isUnlimited = this.isOffline;
    this.info.readRoom();
    this.moves = this.isOffline ? startTraining(this) : serverMoves(this, this.gameCore);
    this.onTableInit();
  }

  #listen() {
    const { uiMng } = this.gameCore;
    for (const handlers of [seating(this), rounds(this), turns(this), resync(this)])
      for (const [name, handler] of Object.entries(handlers)) uiMng.addListener(name, this, handler);
    uiMng.addListener('RoomJoin', this, () => {
      const table = ITarvel.getCurTable();
      if (table) this.#show(table);
    });
    uiMng.addListener(Command.UI_CMD_TOKENS_CHANGE, this, () => {
      this.table.trainingController?.checkEnoughTokens();
    });
  }

  /** Seats everybody; then the table catches up with what it has missed while it loaded. */
  override onTableInit() {
    this.state = INIT;
    this.clearTable();
    this.centerSeat.clearSeat();
    seatAll(this);
    this.state = WAIT;
    const { state, isPlaying, startRemainTime, trainingController } = this.table;
    if (this.isOffline) trainingController?.trainingRoundReady();
    else if (state === READY) countDown(this, startRemainTime);
    // Also when the result of a hand stands: it is told again.
    else if (isPlaying || state === FINISH) this.moves.requestTable();
  }

  /** What was still to come at this table may not come at the next one. */
  #release() {
    const table = this.table as RummyTable | undefined;
    stopActions(this.node);
    unschedule(this);
    // A newer table on the screen may have taken over, with a game of its own.
    if (table?.contrller !== this) return;
    table.contrller = null;
    table.trainingController?.onDestroy();
    table.trainingController = null;
  }

  override onDestroy() {
    this.#release();
    super.onDestroy();
  }
}

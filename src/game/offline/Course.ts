import { changeCardIndexToServer, changeCardsToServer, type ClientCardId } from '#data/cards';
import { table } from '#data/TableUtil';
import type { ServerCommand } from '#network/protocol/types';
import type { OfflinePorts, OfflineRecord } from './OfflinePorts';
import { COMPUTER, type Declaration, PLAYER, type PlayerId } from '#rules/gin/seats';

/** Seconds for a turn, which nobody counts without a server. */
const TURN = 30;

/**
 * The course of a game without a server. At most one step is ahead, so leaving at any time ends everything. A step
 * changes and schedules first and speaks last, because it may be answered at once.
 */
export class Course {
  /** The number of the hand in its game, 0 before the first. */
  roundId = 0;
  #isOver = false;

  constructor(private readonly ports: OfflinePorts) {}

  get isOver() {
    return this.#isOver;
  }

  get table() {
    return this.ports.table;
  }

  get random() {
    return this.ports.random;
  }

  next(seconds: number, step: () => void) {
    if (this.#isOver) return;
    this.ports.clock.unschedule(this);
    this.ports.clock.scheduleOnce(this, step, seconds);
  }

  say<C extends ServerCommand>(command: C, record: Omit<OfflineRecord<C>, 'roundId'>) {
    if (!this.#isOver) this.ports.feed.onMsgReceived(command, { ...record, roundId: this.roundId } as never);
  }

  // What both players do, in the server's words

  deal(bankerId: PlayerId, upCard: ClientCardId, cards: readonly ClientCardId[], leftover: number) {
    this.say('rummystart', {
      bankerId,
      cards: changeCardsToServer(table.createFromArray([...cards])),
      commonCard: changeCardIndexToServer(upCard),
      playersId: { 1: PLAYER, 2: COMPUTER },
      leftover,
      collid: null,
      moneyboxadd: null,
      moneyboxtotal: null,
    });
  }

  /** The upcard may still be passed, or has just been passed by both. */
  giveTurn(playerId: PlayerId, canPass: boolean, onlyStock: boolean) {
    this.say('rummynext', { next_id: playerId, wait_time: TURN, firstTime: null, canPass, onlyStock });
  }

  pass(playerId: PlayerId) {
    this.say('ginpass', { is: { 1: playerId } });
  }

  draw(
    playerId: PlayerId,
    fromStock: boolean,
    card: ClientCardId,
    left: { readonly stock: number; readonly pile: readonly ClientCardId[] },
  ) {
    this.say('rummydraw', {
      playerId,
      style: fromStock,
      card: changeCardIndexToServer(card),
      leftover: left.stock,
      topdiscard: changeCardIndexToServer(left.pile.at(-1) ?? null),
      overtime: null,
    });
  }

  discard(playerId: PlayerId, card: ClientCardId) {
    this.say('rummydiscard', { playerId, card: changeCardIndexToServer(card), overtime: null });
  }

  knock(playerId: PlayerId, card: ClientCardId) {
    this.say('rummytowin', { playerId, card: changeCardIndexToServer(card), overtime: null });
  }

  /** The knocker lays his cards open, then his rival. */
  declareWin(playerId: PlayerId, { result, num }: Declaration) {
    this.say('rummydeclarewin', { playerId, result, num });
  }

  declare(playerId: PlayerId, { num }: Declaration) {
    this.say('rummydeclare', { playerId, result: null, num });
  }

  end() {
    this.#isOver = true;
    this.ports.clock.unschedule(this);
  }
}

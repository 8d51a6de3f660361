import { VXObject } from '#framework/VXObject';
import { now } from '#model/now';
import type { HandlersOf } from './messages';

interface S2C_CTB_Event {
  /** Missing or null if there is no event. */
  config?: {
    id: number;
    time: number;
    round: number;
    chips: number;
    rate: number;
    begin: string;
    end: string;
  } | null;
  profile?: { round: number; chips: number; bank: number; consume: number };
}

interface S2C_CTB {
  chipamount: number;
  bankamount: number;
  consume: number;
}

/**
 * The record of an event in which players can move chips from the table to a bank: its conditions and the player's
 * progress.
 */
export class EventProfile extends VXObject {
  /** Id of the event, or -1 if there is none. */
  taskId!: number;
  taskName!: string;
  /** When the event ends, in seconds since the epoch. */
  taskEndTime!: number;
  taskDuration!: number;
  taskRounds!: number;
  taskMaxChips!: number;
  taskExchRate!: number;
  /** The smallest number of chips that can be exchanged. */
  taskMinExch!: number;
  /** Start and end of the event as text, as sent by the server. */
  taskBegin = '';
  taskEnd = '';

  curRounds!: number;
  curChips!: number;
  curAmount!: number;
  curComsume!: number;

  override readonly arrCmdHandler: HandlersOf<{
    getchipstobank: S2C_CTB_Event | null | undefined;
    chipstobank: S2C_CTB;
  }> = {
    getchipstobank: (data) => this.onEventsRefresh(data),
    chipstobank: (data) => this.onUserChipsExchange(data),
  };

  constructor() {
    super();
    this.clear();
  }

  clear() {
    this.taskId = this.taskDuration = -1;
    this.taskName = '';
    this.taskEndTime = this.taskRounds = this.taskMaxChips = this.taskExchRate = this.taskMinExch = 0;
    this.curRounds = this.curChips = this.curAmount = this.curComsume = 0;
  }

  isEventActive() {
    return this.taskId > 0 && this.taskEndTime > now();
  }

  onEventsRefresh(data?: S2C_CTB_Event | null) {
    if (!data?.config) return this.clear();
    const { id, time, round, chips, rate, begin, end } = data.config;
    this.taskId = id;
    this.taskEndTime = now() + time;
    this.taskDuration = time;
    this.taskRounds = round;
    this.taskMaxChips = chips;
    this.taskExchRate = rate;
    this.taskMinExch = Math.ceil(rate);
    this.taskBegin = begin;
    this.taskEnd = end;
    const { profile } = data;
    this.curRounds = profile?.round ?? 0;
    this.curChips = profile?.chips ?? 0;
    this.curAmount = profile?.bank ?? 0;
    this.curComsume = profile?.consume ?? 0;
  }

  onUserChipsExchange({ chipamount, bankamount, consume }: S2C_CTB) {
    this.curChips = chipamount;
    this.curAmount = bankamount;
    this.curComsume = consume;
  }
}

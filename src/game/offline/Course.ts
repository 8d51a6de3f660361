import type { ServerCommand } from '#network/protocol/types';
import type { OfflinePorts, OfflineRecord } from './OfflinePorts';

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

  end() {
    this.#isOver = true;
    this.ports.clock.unschedule(this);
  }
}

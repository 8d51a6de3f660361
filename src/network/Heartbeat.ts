import { loop } from '#engine/loop';
import { page } from '#engine/page';
import { schedule, scheduleOnce, unschedule } from '#engine/schedule';

const INTERVAL = 5;
const PATIENCE = 15;

interface Line {
  isConnected(): boolean;
  /** Sends a heartbeat. Returns true if the server has to answer it. */
  beat(): boolean;
  /** Called if the server has not answered a heartbeat in time. */
  onSilence(): void;
}

/**
 * Regularly tells the server that the client is still there. While the page is hidden, missing answers are ignored,
 * because browsers may slow down the timers of hidden pages.
 */
export class Heartbeat {
  /** Time of the last heartbeat, in milliseconds since the epoch. */
  lastHeartBeatTime = 0;
  /** Seconds since the last heartbeat. */
  #sinceBeat = 0;
  #isHidden = false;
  #isEchoDue = false;

  constructor(private readonly line: Line) {}

  /** Starts sending heartbeats. They continue until the game is closed, but pause while there is no connection. */
  start() {
    schedule(this, this.#count, 1);
    page.on('hide', () => this.#hide(true)).on('show', () => this.#hide(false));
  }

  /** Stops waiting for the answer to a heartbeat. */
  forgetEcho() {
    this.#isEchoDue = false;
    unschedule(this, this.#onSilence);
  }

  #hide(isHidden: boolean) {
    this.#isHidden = isHidden;
    this.forgetEcho();
  }

  #count(seconds: number) {
    this.#sinceBeat += seconds;
    if (this.#sinceBeat < INTERVAL || !this.line.isConnected()) return;
    this.#sinceBeat %= INTERVAL;
    this.lastHeartBeatTime = loop.now();
    if (!this.line.beat() || this.#isHidden || this.#isEchoDue) return;
    this.#isEchoDue = true;
    scheduleOnce(this, this.#onSilence, PATIENCE);
  }

  #onSilence() {
    this.forgetEcho();
    this.line.onSilence();
  }
}

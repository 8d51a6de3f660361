import { loop } from '#engine/loop';
import { page } from '#engine/page';
import { schedule, scheduleOnce, unschedule } from '#engine/schedule';

const INTERVAL = 5;
const PATIENCE = 15;

interface Line {
  isConnected(): boolean;
  /** Sends the heartbeat. True when the server has to echo it. */
  beat(): boolean;
  /** The server owes an echo for too long. */
  onSilence(): void;
}

/**
 * Tells the server that the player is still there. Nobody waits for the echo in a hidden page, whose timers browsers may
 * hold back.
 */
export class Heartbeat {
  /** In milliseconds since the epoch. */
  lastHeartBeatTime = 0;
  /** In seconds. */
  #sinceBeat = 0;
  #isHidden = false;
  #isEchoDue = false;

  constructor(private readonly line: Line) {}

  /** For the rest of the run. */
  start() {
    schedule(this, this.#count, 1);
    page.on('hide', () => this.#hide(true)).on('show', () => this.#hide(false));
  }

  /** The echo has come, or nobody waits for it any more. */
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

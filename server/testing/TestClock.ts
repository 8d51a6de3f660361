import type { Clock } from '../clock';

interface Timer {
  readonly time: number;
  readonly step: () => void;
}

/** A clock for tests. Time only passes when `step` or `advanceTime` is called. */
export class TestClock implements Clock {
  #now = 0;
  readonly #timers = new Set<Timer>();

  now() {
    return this.#now;
  }

  runAfter(seconds: number, callback: () => void) {
    const timer = { time: this.#now + 1000 * seconds, step: callback };
    this.#timers.add(timer);
    return () => void this.#timers.delete(timer);
  }

  /**
   * Advances the clock to the next timer and runs that timer, but only if it is due within this many seconds. Returns
   * whether a timer ran.
   */
  step(seconds = Infinity) {
    const [nextTimer] = [...this.#timers].sort((a, b) => a.time - b.time);
    if (!nextTimer || nextTimer.time > this.#now + 1000 * seconds) return false;
    this.#timers.delete(nextTimer);
    this.#now = nextTimer.time;
    nextTimer.step();
    return true;
  }

  advanceTime(seconds: number) {
    const endTime = this.#now + 1000 * seconds;
    while (this.step((endTime - this.#now) / 1000));
    this.#now = endTime;
  }
}

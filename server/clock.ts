/** The time that the whole server goes by. */
export interface Clock {
  /** In milliseconds. */
  now(): number;
  /** Answers what calls it off. */
  after(seconds: number, step: () => void): () => void;
}

export const realTime: Clock = {
  now: () => Date.now(),
  after(seconds, step) {
    const timer = setTimeout(step, 1000 * seconds);
    return () => clearTimeout(timer);
  },
};

/** From now on time runs so many times as fast, for tests that cannot wait. */
export function hurried(haste: number): Clock {
  const begin = Date.now();
  return {
    now: () => begin + haste * (Date.now() - begin),
    after: (seconds, step) => realTime.after(seconds / haste, step),
  };
}

/** A clock that can be stopped: then nothing more comes due. A step that fails costs nobody else his game. */
export function stoppable(clock: Clock) {
  const ahead = new Set<() => void>();
  let isStopped = false;
  return {
    now: () => clock.now(),
    after(seconds: number, step: () => void) {
      if (isStopped) return () => {};
      const cancel = clock.after(seconds, () => {
        ahead.delete(cancel);
        try {
          step();
        } catch (error) {
          console.error('A table stands still, because its next step failed:', error);
        }
      });
      ahead.add(cancel);
      return () => {
        ahead.delete(cancel);
        cancel();
      };
    },
    stop() {
      isStopped = true;
      for (const cancel of ahead) cancel();
      ahead.clear();
    },
  };
}

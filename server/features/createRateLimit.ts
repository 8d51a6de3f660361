import type { User } from '../network/types';

/**
 * Creates a function that limits how often a user can do something. It returns whether the next action is allowed:
 * `atOnce` actions in a row, and after them one every `seconds` seconds.
 */
export function createRateLimit(atOnce: number, seconds: number) {
  const free = new WeakMap<User, number>();
  return (user: User) => {
    const now = performance.now() / 1000;
    const begins = Math.max(now, free.get(user) ?? 0);
    if (begins - now > (atOnce - 1) * seconds) return false;
    free.set(user, begins + seconds);
    return true;
  };
}

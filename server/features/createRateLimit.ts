import type { User } from '../network/types';

/**
 * Creates a function that returns whether a user may act now. It allows `atOnce` actions in a row, then one
 * every `seconds` seconds.
 */
export function createRateLimit(atOnce: number, seconds: number) {
  /**
   * For each user, the time in seconds from which they can act `atOnce` times in a row again. Each allowed action
   * moves this time `seconds` later.
   */
  const expiryTimes = new WeakMap<User, number>();
  return (user: User) => {
    const now = performance.now() / 1000;
    const lastExpiry = Math.max(now, expiryTimes.get(user) ?? 0);
    const secondsToExpiry = lastExpiry - now;
    if (secondsToExpiry > (atOnce - 1) * seconds) return false;
    expiryTimes.set(user, lastExpiry + seconds);
    return true;
  };
}

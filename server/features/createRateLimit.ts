import type { User } from '../network/types';

/**
 * Creates a function that returns whether a user may act now. It allows `actionsInRow` actions in a row, then one
 * every `secondsPerAction` seconds.
 */
export function createRateLimit(actionsInRow: number, secondsPerAction: number) {
  /**
   * For each user, the time in seconds from which they can act `actionsInRow` times in a row again. Each allowed action
   * moves this time `secondsPerAction` later.
   */
  const resetTimes = new WeakMap<User, number>();
  return (user: User) => {
    const now = performance.now() / 1000;
    const resetTime = Math.max(now, resetTimes.get(user) ?? 0);
    const secondsToReset = resetTime - now;
    if (secondsToReset > (actionsInRow - 1) * secondsPerAction) return false;
    resetTimes.set(user, resetTime + secondsPerAction);
    return true;
  };
}

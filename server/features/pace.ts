import type { User } from '../network/types';

/** Asked before each thing that somebody does: so many go at once, and then one in so many seconds. */
export function pace(atOnce: number, seconds: number) {
  const free = new WeakMap<User, number>();
  return (user: User) => {
    const now = performance.now() / 1000;
    const begins = Math.max(now, free.get(user) ?? 0);
    if (begins - now > (atOnce - 1) * seconds) return false;
    free.set(user, begins + seconds);
    return true;
  };
}

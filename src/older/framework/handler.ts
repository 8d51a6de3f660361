/** Binds a method to its object; the extra values follow the caller's own, an array one by one. */
export function handler<T, A extends unknown[], R>(
  target: T,
  method: (this: T, ...values: A) => R,
  extra?: unknown,
) {
  const added = extra === undefined ? [] : Array.isArray(extra) ? (extra as unknown[]) : [extra];
  return (...values: unknown[]): R => method.apply(target, [...values, ...added] as A);
}

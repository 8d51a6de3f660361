/**
 * Returns a function that calls the method on `target`. The method receives the caller's arguments and then `extra`,
 * which can be one value or an array of several.
 */
export function handler<T, A extends unknown[], R>(
  target: T,
  method: (this: T, ...values: A) => R,
  extra?: unknown,
) {
  const extraValues = extra === undefined ? [] : Array.isArray(extra) ? (extra as unknown[]) : [extra];
  return (...values: unknown[]): R => method.apply(target, [...values, ...extraValues] as A);
}

/**
 * Binds a method to its object. The extra values are passed after the caller's arguments, and an array is passed as
 * separate values.
 */
export function handler<T, A extends unknown[], R>(
  target: T,
  method: (this: T, ...values: A) => R,
  extra?: unknown,
) {
  const extraValues = extra === undefined ? [] : Array.isArray(extra) ? (extra as unknown[]) : [extra];
  return (...values: unknown[]): R => method.apply(target, [...values, ...extraValues] as A);
}

/** Calls `createItem` with each number from 0 to `count` - 1 and returns the results. */
export const times = (count, createItem) => Array.from({ length: count }, (_, index) => createItem(index));

export const range = (count) => times(count, (index) => index);

/** Returns a pair unchanged, and a single value twice. */
export const toPair = (value) => (Array.isArray(value) ? value : [value, value]);

/** Returns an object with the same keys and changed values. */
export const mapValues = (valuesByName, change) =>
  Object.fromEntries(Object.entries(valuesByName).map(([name, value]) => [name, change(value, name)]));

/** A list in the server's format: an object with the keys 1 to n. JavaScript reads such keys in ascending order. */
export type KeyedList<T> = Record<number, T>;

type AnyList<T> = KeyedList<T> | T[];

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

function length(value: object, numericOnly?: 1): number;
function length(value: unknown, numericOnly?: 1): number | undefined;
function length(value: unknown, numericOnly?: 1) {
  if (!isObject(value)) return undefined;
  const keys = Object.keys(value);
  return numericOnly ? keys.filter((key) => !Number.isNaN(Number(key))).length : keys.length;
}

/** Reads and changes lists in the server's format. */
export const table = {
  /**
   * Returns the number of keys, or undefined if the value is not an object. With 1 as the second argument, only numeric
   * keys are counted.
   */
  length,

  createFromArray<T>(array: readonly T[]): KeyedList<T> {
    return Object.fromEntries(array.map((entry, index) => [index + 1, entry]));
  },

  createToArray<T>(list: KeyedList<T>): T[] {
    return Array.from({ length: table.length(list) }, (_, index) => list[index + 1]!);
  },

  // Currently unused
  getn: (list: object) => table.length(list),
  keys: (list: object) => Object.keys(list),

  /**
   * Removes an entry and moves the following ones down by one. Also works for arrays and for objects whose keys start
   * at 0.
   */
  remove<T>(list: AnyList<T>, key: number) {
    if (!isObject(list) || key === undefined || list[key] === undefined || list[key] === null) return;
    if (Array.isArray(list)) {
      list.splice(key, 1);
      return;
    }
    const count = table.length(list);
    const startsAtOne = !(0 in list) && count in list;
    const lastKey = startsAtOne ? count : count - 1;
    for (let index = key; index < lastKey; index++) list[index] = list[index + 1]!;
    delete list[lastKey];
  },

  /** Inserts a value at a position, counted from 1. Without a position, adds the value at the end. */
  insert<T>(list: KeyedList<T>, ...[positionOrValue, value]: [position: number, value: T] | [value: T]) {
    const entries = table.createToArray(list);
    if (value === undefined) entries.push(positionOrValue as T);
    else entries.splice((positionOrValue as number) - 1, 0, value);
    Object.assign(list, table.createFromArray(entries));
  },

  sort<T>(list: AnyList<T>, less: (a: T, b: T) => boolean = (a, b) => a < b) {
    const compare = (a: T, b: T) => (less(a, b) ? -1 : less(b, a) ? 1 : 0);
    if (Array.isArray(list)) list.sort(compare);
    else Object.assign(list, table.createFromArray(table.createToArray(list).sort(compare)));
  },
};

/**
 * A list as the server sends it: an object keyed 1 to n. Reading in the order of the keys gives the list in order.
 */
export type KeyedList<T> = Record<number, T>;

type AnyList<T> = KeyedList<T> | T[];

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

function length(list: object, numericOnly?: 1): number;
function length(list: unknown, numericOnly?: 1): number | undefined;
function length(list: unknown, numericOnly?: 1) {
  if (!isObject(list)) return undefined;
  const keys = Object.keys(list);
  return numericOnly ? keys.filter((key) => !Number.isNaN(Number(key))).length : keys.length;
}

/** Reads and edits keyed lists. */
export const table = {
  /** How many keys there are, or with 1 how many of them are numbers. What is no list has no length. */
  length,

  createFromArray<T>(array: readonly T[]): KeyedList<T> {
    return Object.fromEntries(array.map((entry, index) => [index + 1, entry]));
  },

  createToArray<T>(list: KeyedList<T>): T[] {
    return Array.from({ length: table.length(list) }, (_, index) => list[index + 1]!);
  },

  // Unused today
  getn: (list: object) => table.length(list),
  keys: (list: object) => Object.keys(list),

  /** Later entries move down by one. Also for plain arrays and for objects keyed from 0. */
  remove<T>(list: AnyList<T>, key: number) {
    if (!isObject(list) || key === undefined || list[key] === undefined || list[key] === null) return;
    if (Array.isArray(list)) {
      list.splice(key, 1);
      return;
    }
    const count = table.length(list);
    const last = !(0 in list) && count in list ? count : count - 1;
    for (let at = key; at < last; at++) list[at] = list[at + 1]!;
    delete list[last];
  },

  /** Without a value, the position is taken as the value and goes to the end. */
  insert<T>(list: KeyedList<T>, ...[at, value]: [position: number, value: T] | [value: T]) {
    const entries = table.createToArray(list);
    if (value === undefined) entries.push(at as T);
    else entries.splice((at as number) - 1, 0, value);
    Object.assign(list, table.createFromArray(entries));
  },

  sort<T>(list: AnyList<T>, less: (a: T, b: T) => boolean = (a, b) => a < b) {
    const compare = (a: T, b: T) => (less(a, b) ? -1 : less(b, a) ? 1 : 0);
    if (Array.isArray(list)) list.sort(compare);
    else Object.assign(list, table.createFromArray(table.createToArray(list).sort(compare)));
  },
};

import { table, type KeyedList } from '#data/TableUtil';

const isText = (value: unknown): value is string => typeof value === 'string';

function find(text: string, pattern: string, startIndex?: number): number;
function find(text: unknown, pattern: string, startIndex?: number): number | null;
function find(text: unknown, pattern: string, startIndex = 0) {
  return isText(text) ? text.indexOf(pattern, startIndex) : null;
}

/** Text functions with the argument order that the rest of the game uses. */
export const string = {
  /** Replaces the placeholders "{0}", "{1}" and so on with the values. Placeholders without a value stay unchanged. */
  format: (text: string, ...values: unknown[]) =>
    text.replace(/\{(\d+)\}/g, (placeholder, index: string) =>
      Number(index) < values.length ? String(values[Number(index)]) : placeholder,
    ),

  toArr: (text: string, separator: string) => text.split(separator).map(Number),

  // Currently unused
  /** Returns `count` characters from the 0-based position `start`. A negative `start` counts from the end. */
  sub: (text: unknown, start: number, count: number) =>
    isText(text) ? text.slice(start).slice(0, Math.max(count, 0)) : '',
  /** Returns the 0-based position of the first match, or -1. */
  find,
  /** Returns the character at a 1-based position. */
  byte: (text: unknown, index = 1) => (isText(text) ? text.charAt(Math.max(index, 1) - 1) : ''),
  len: (text: unknown) => (isText(text) ? text.length : 0),
  gsub: (text: string, pattern: string | RegExp, replacement: string) => text.replace(pattern, replacement),
  split: (text: string, separator: string): KeyedList<string> => table.createFromArray(text.split(separator)),
};

/** Formats a number with exactly `width` digits: adds leading zeros or removes the first digits. */
export const stringformatOne = (number: number, width: number) =>
  String(number).padStart(width, '0').slice(-width);

export function stringformat(numbers: number[], widths: number[], separator = ''): string {
  if (numbers.length !== widths.length) {
    console.info('string.format : numArray.length != countArray.length');
    return '';
  }
  return numbers.map((number, index) => stringformatOne(number, widths[index]!)).join(separator);
}

import { runtime } from '#data/Config';

/** Tells which traces are printed; the four levels always are. */
const SWITCHES = { facebook: false, smartFox: false, tarvel: true };

/** Fields that say who a player is or let others act as him. They never reach the log. */
const SECRET =
  /device_?id|token$|password|e-?mail|receipt|purchase_?data|signature|signed_?request|^(appid|uuid|idfa|registerinfo)$/i;

function isRecord(value: unknown): value is object {
  if (typeof value !== 'object' || value === null) return false;
  return Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value) as object);
}

/**
 * A copy with its secrets masked. Only plain records and lists are gone through: the transport's own objects hold
 * no secrets, but half the game. Even so, what a message holds may lead back to itself.
 */
function masked(value: unknown, copies = new Map<object, object>()): unknown {
  if (!isRecord(value)) return value;
  const known = copies.get(value);
  if (known) return known;
  const copy: Record<string, unknown> | unknown[] = Array.isArray(value) ? [] : {};
  copies.set(value, copy);
  for (const [key, field] of Object.entries(value))
    (copy as Record<string, unknown>)[key] = field && SECRET.test(key) ? '***' : masked(field, copies);
  return copy;
}

/** Errors are records without fields to JSON. */
const readable = (_key: string, value: unknown) =>
  value instanceof Error ? { message: value.message, stack: value.stack } : value;

/** Whatever cannot be written as JSON must not stop the one who only wanted to log it. */
function json(value: unknown, indent: number) {
  try {
    return JSON.stringify(value, readable, indent);
  } catch (error) {
    return String(error);
  }
}

/** A browser's console shows records itself; the apps' log takes nothing but text. */
function print(head: string, words: string[], value: unknown, indent = 4, end = '') {
  if (runtime.isBrowser) console.info(head, ...words, masked(value));
  else console.log([head.trimEnd(), ...words, json(masked(value), indent)].join(' ') + end);
}

const level =
  (name: string) =>
  (tag: string, value: unknown): void =>
    print(`[${name}][${tag}] `, [], value, 4, ' ');

const trace = (kind: string) => `[${new Date().toISOString()}][${kind}]`;

/** The client's log. It keeps nothing and sends nothing. */
export const LogUtil = {
  debug: level('Debug'),
  info: level('Info'),
  warn: level('Warn'),

  /** The cause stands on the same line: whoever is sent that line has it. */
  err(tag: string, value: unknown, error?: unknown) {
    const head = `[Error][${tag}] `;
    const cause = error === undefined || error === null ? [] : [masked(error)];
    if (runtime.isBrowser) console.error(head, masked(value), ...cause);
    else console.log(`${head}${json(masked(value), 0)} ${cause.map((part) => json(part, 0)).join('')}`);
  },

  printTarvelRequest(command: string, data: unknown) {
    if (SWITCHES.tarvel) print(trace('Vevarur Request'), [command], data);
  },
  printTarvelResponse(command: string, data: unknown) {
    if (SWITCHES.tarvel) print(trace('Vevarur Response'), [command], data, 0);
  },
  printSFSRequest(kind: string, command: string, request: unknown, text?: string) {
    if (SWITCHES.smartFox) print(trace('SmartFox Request'), [kind, command], text || request);
  },
  printSFSResponse(command: string, data: unknown) {
    if (SWITCHES.smartFox) print(trace('SmartFox Response'), [command], data, 4, ' ');
  },
  printFBRequest(tag: string, data: unknown) {
    if (SWITCHES.facebook) print(`[Facebook][${tag}] Request `, [], data);
  },
  printFBResponse(tag: string, data: unknown) {
    if (SWITCHES.facebook) print(`[Facebook][${tag}] Response `, [], data, 4, ' ');
  },
};

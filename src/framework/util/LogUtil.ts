import { runtime } from '#data/Config';

/** Which requests and responses are logged. Debug, info, warning and error messages always are. */
const SWITCHES = { facebook: false, smartFox: false, tarvel: true };

/** Names of fields that identify a player or give access to an account. Their values are masked in the log. */
const SECRET =
  /device_?id|token$|password|e-?mail|receipt|purchase_?data|signature|signed_?request|^(appid|uuid|idfa|registerinfo)$/i;

function isRecord(value: unknown): value is object {
  if (typeof value !== 'object' || value === null) return false;
  return Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value) as object);
}

/**
 * Returns a copy in which secret values are masked. Only plain objects and lists are copied. The objects of the network
 * library contain no secrets, but refer to half of the game. Messages may contain circular references.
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

/** Errors have no enumerable fields, so JSON would show them as empty objects. */
const readable = (_key: string, value: unknown) =>
  value instanceof Error ? { message: value.message, stack: value.stack } : value;

/** Converts a value to JSON. If this fails, the error is logged instead, because logging must never stop the game. */
function json(value: unknown, indent: number) {
  try {
    return JSON.stringify(value, readable, indent);
  } catch (error) {
    return String(error);
  }
}

/** Browsers show objects in their console, but the log of the apps only accepts text. */
function print(head: string, words: string[], value: unknown, indent = 4, end = '') {
  if (runtime.isBrowser) console.info(head, ...words, masked(value));
  else console.log([head.trimEnd(), ...words, json(masked(value), indent)].join(' ') + end);
}

const level =
  (name: string) =>
  (tag: string, value: unknown): void =>
    print(`[${name}][${tag}] `, [], value, 4, ' ');

const trace = (kind: string) => `[${new Date().toISOString()}][${kind}]`;

/** The log of the client. It is neither saved nor sent. */
export const LogUtil = {
  debug: level('Debug'),
  info: level('Info'),
  warn: level('Warn'),

  /** Logs an error together with its cause on one line, so that a copied line contains both. */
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

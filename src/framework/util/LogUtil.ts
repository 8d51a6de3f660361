import { runtime } from '#data/Config';

/** Which requests and responses are logged. Debug, info, warning and error messages are always logged. */
const ENABLED_TRACES = { facebook: false, smartFox: false, tarvel: true };

/** Names of fields whose values are masked in the log, because they identify a player or give access to an account. */
const SECRET_FIELDS =
  /device_?id|token$|password|e-?mail|receipt|purchase_?data|signature|signed_?request|^(appid|uuid|idfa|registerinfo)$/i;

function isPlainObjectOrList(value: unknown): value is object {
  if (typeof value !== 'object' || value === null) return false;
  return Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value) as object);
}

/**
 * Returns a copy in which secret values are masked. Only plain objects and lists are copied, because the network
 * library's objects contain no secrets but refer to large parts of the game. `copies` contains the copies made so far,
 * because messages may contain circular references.
 */
function maskSecrets(value: unknown, copies = new Map<object, object>()): unknown {
  if (!isPlainObjectOrList(value)) return value;
  const existingCopy = copies.get(value);
  if (existingCopy) return existingCopy;
  const copy: Record<string, unknown> | unknown[] = Array.isArray(value) ? [] : {};
  copies.set(value, copy);
  for (const [key, field] of Object.entries(value))
    (copy as Record<string, unknown>)[key] =
      field && SECRET_FIELDS.test(key) ? '***' : maskSecrets(field, copies);
  return copy;
}

/** Keeps errors readable in JSON, where they would be empty objects because they have no enumerable fields. */
const makeErrorSerializable = (_key: string, value: unknown) =>
  value instanceof Error ? { message: value.message, stack: value.stack } : value;

/** Converts a value to JSON. If this fails, the error is logged instead, because logging must never stop the game. */
function toJson(value: unknown, indent: number) {
  try {
    return JSON.stringify(value, makeErrorSerializable, indent);
  } catch (error) {
    return String(error);
  }
}

/** Writes a line to the log. Browser consoles can show objects, but the apps' log accepts only text. */
function writeLogLine(prefix: string, words: string[], value: unknown, indent = 4, suffix = '') {
  const maskedValue = maskSecrets(value);
  if (runtime.isBrowser) {
    console.info(prefix, ...words, maskedValue);
    return;
  }
  const parts = [prefix.trimEnd(), ...words, toJson(maskedValue, indent)];
  console.log(parts.join(' ') + suffix);
}

const createLogger =
  (name: string) =>
  (tag: string, value: unknown): void =>
    writeLogLine(`[${name}][${tag}] `, [], value, 4, ' ');

const getTracePrefix = (kind: string) => `[${new Date().toISOString()}][${kind}]`;

/** The client's log, which is neither saved nor sent. */
export const LogUtil = {
  debug: createLogger('Debug'),
  info: createLogger('Info'),
  warn: createLogger('Warn'),

  /** Logs an error and its cause on one line so that a copied line contains both. */
  err(tag: string, value: unknown, error?: unknown) {
    const prefix = `[Error][${tag}] `;
    const cause = error === undefined || error === null ? [] : [maskSecrets(error)];
    if (runtime.isBrowser) console.error(prefix, maskSecrets(value), ...cause);
    else
      console.log(
        `${prefix}${toJson(maskSecrets(value), 0)} ${cause.map((part) => toJson(part, 0)).join('')}`,
      );
  },

  printTarvelRequest(command: string, data: unknown) {
    if (ENABLED_TRACES.tarvel) writeLogLine(getTracePrefix('Vevarur Request'), [command], data);
  },
  printTarvelResponse(command: string, data: unknown) {
    if (ENABLED_TRACES.tarvel) writeLogLine(getTracePrefix('Vevarur Response'), [command], data, 0);
  },
  printSFSRequest(kind: string, command: string, request: unknown, text?: string) {
    if (ENABLED_TRACES.smartFox)
      writeLogLine(getTracePrefix('SmartFox Request'), [kind, command], text || request);
  },
  printSFSResponse(command: string, data: unknown) {
    if (ENABLED_TRACES.smartFox) writeLogLine(getTracePrefix('SmartFox Response'), [command], data, 4, ' ');
  },
  printFBRequest(tag: string, data: unknown) {
    if (ENABLED_TRACES.facebook) writeLogLine(`[Facebook][${tag}] Request `, [], data);
  },
  printFBResponse(tag: string, data: unknown) {
    if (ENABLED_TRACES.facebook) writeLogLine(`[Facebook][${tag}] Response `, [], data, 4, ' ');
  },
};

import { runtime } from '#data/Config';

/** Tells which traces are printed; the four levels always are. */
const SWITCHES = { facebook: false, smartFox: false, tarvel: true };

/** Fields that say who a player is or let others act as him. They never reach the log. */
const SECRET =
  /^(deviceid|device_?id|token|.*token|password|pwd|email|receipt|purchase_?data|signature|signed_?request|accountid|appid|uuid|idfa|registerinfo)$/i;

/** The same value with its secrets masked; a value without secrets is given back as it is. */
export function masked(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || value instanceof Error) return value;
  let copy: Record<string, unknown> | unknown[] | null = null;
  for (const [key, field] of Object.entries(value)) {
    const shown = SECRET.test(key) && field ? '***' : masked(field);
    if (shown === field) continue;
    copy ??= Array.isArray(value) ? [...(value as unknown[])] : { ...value };
    (copy as Record<string, unknown>)[key] = shown;
  }
  return copy ?? value;
}

const json = (value: unknown, indent = 4) => JSON.stringify(value, null, indent);

/** A browser's console shows records itself; the apps' log takes nothing but text. */
function print(head: string, values: unknown[], indent = 4, end = ' ') {
  const shown = values.map(masked);
  if (runtime.isBrowser) console.info(head, ...shown);
  else console.log(`${head}${shown.map((value) => json(value, indent)).join(' ')}${end}`);
}

const level =
  (name: string) =>
  (tag: string, value: unknown): void =>
    print(`[${name}][${tag}] `, [value]);

const trace = (kind: string) => `[${new Date().toISOString()}][${kind}]${runtime.isBrowser ? '' : ' '}`;

/** The client's log. It keeps nothing and sends nothing. */
export const LogUtil = {
  debug: level('Debug'),
  info: level('Info'),
  warn: level('Warn'),

  err(tag: string, value: unknown, error?: unknown) {
    level('Error')(tag, value);
    if (error === undefined) return;
    if (runtime.isBrowser) console.debug(error);
    else
      console.log(json(error instanceof Error ? { message: error.message, stack: error.stack } : error, 0));
  },

  printTarvelRequest(command: string, data: unknown) {
    if (SWITCHES.tarvel) print(trace('Vevarur Request'), [command, data], 4, '');
  },
  printTarvelResponse(command: string, data: unknown) {
    if (SWITCHES.tarvel) print(trace('Vevarur Response'), [command, data], 0, '');
  },
  printSFSRequest(kind: string, command: string, request: unknown, text?: string) {
    if (SWITCHES.smartFox) print(trace('SmartFox Request'), [kind, command, text || request], 4, '');
  },
  printSFSResponse(command: string, data: unknown) {
    if (SWITCHES.smartFox) print(trace('SmartFox Response'), [command, data]);
  },
  printFBRequest(tag: string, data: unknown) {
    if (SWITCHES.facebook) print(`[Facebook][${tag}] ${runtime.isBrowser ? '' : ' '}Request `, [data], 0, '');
  },
  printFBResponse(tag: string, data: unknown) {
    if (SWITCHES.facebook) print(`[Facebook][${tag}] Response `, [data]);
  },
};

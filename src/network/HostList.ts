import { settings } from '#data/settings';
import { fetchText } from '#engine/files';
import { loop } from '#engine/loop';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';

/** Host, port of the apps and port of the browsers; in the list also how often the server is to be chosen. */
export type HostRow = readonly [host: string, nativePort: number, webPort: number, weight?: unknown];

interface HostConfig {
  readonly GS: readonly HostRow[];
  /** For when no row is chosen. */
  readonly default: HostRow;
}

/** Takes the address of a server. */
export type HostFound = (host: string, nativePort: number, webPort: number) => void;

const TARV_HOST_CACHE = 'TarvHostCache';
const TIMEOUT = 10_000;

export const TARV_HOST_DEFAULT: HostRow = [
  settings.server.host,
  settings.server.nativePort,
  settings.server.webPort,
];

const isPort = (port: unknown) => Number.isInteger(port) && Number(port) >= 1 && Number(port) <= 65535;

const isRow = (row: unknown): row is HostRow =>
  Array.isArray(row) && typeof row[0] === 'string' && row[0] !== '' && isPort(row[1]) && isPort(row[2]);

const weightOf = ([, , , weight]: HostRow) =>
  typeof weight === 'number' && Number.isFinite(weight) && weight > 0 ? weight : 0;

/** What can be used of a list: null without a server in it. Throws if it is no JSON. */
function read(text: string): HostConfig | null {
  const found = JSON.parse(text) as { GS?: unknown; default?: unknown } | null;
  const rows = Array.isArray(found?.GS) ? found.GS.filter(isRow) : [];
  return rows.length && isRow(found?.default) ? { GS: rows, default: found.default } : null;
}

/** The share of a row is its weight. */
export function randomHost(rows: readonly HostRow[], otherwise: HostRow): HostRow {
  const total = rows.reduce((sum, row) => sum + weightOf(row), 0);
  let draw = Math.random() * total;
  for (const row of rows) {
    if (draw < weightOf(row)) return row;
    draw -= weightOf(row);
  }
  return otherwise;
}

const pick = (config: HostConfig) => randomHost(config.GS, config.default);

/** By the names of their errors; all else is an answer that refuses. */
const FAILURES: Partial<Record<string, DataAnalysisKey>> = {
  TimeoutError: 'Server_Config_Timeout',
  TypeError: 'Server_Config_Error1',
};

/** Which server the game is to connect to. Whatever fails, there is always one. */
export class HostList {
  constructor(private readonly report: (event: DataAnalysisKey) => void) {}

  async load(found?: HostFound) {
    const row = (await this.#download()) ?? this.#cached();
    found?.(row[0], row[1], row[2]);
  }

  loadFromCache(found: HostFound) {
    LogUtil.debug('HostList', 'Host Config Load From Cache!');
    const row = this.#cached('Server_Config_Error_Cache');
    found(row[0], row[1], row[2]);
  }

  async #download(): Promise<HostRow | null> {
    const { hostList } = settings.server;
    if (!hostList) return null;
    const address = `${hostList}?t=${loop.now()}`;
    LogUtil.info('HostList', address);
    try {
      const text = await fetchText(address, AbortSignal.timeout(TIMEOUT));
      const config = this.#understand(text);
      if (config) {
        LocalStorage.saveLocalData(TARV_HOST_CACHE, text);
        this.report('Server_Config_Success');
        return pick(config);
      }
      this.report('Server_Config_Error_Null');
    } catch (error) {
      this.report(FAILURES[(error as Error).name] ?? 'Server_Config_Error2');
    }
    LogUtil.debug('HostList', 'Host Config Download Fail');
    return null;
  }

  #understand(text: string): HostConfig | null {
    if (!text) return null;
    LogUtil.debug('HostList', 'Host Config Download Succ');
    try {
      return read(text);
    } catch (error) {
      LogUtil.info('HostList', text);
      LogUtil.err('HostList', 'There is error parse Host config on Down', error);
      this.report('Server_Config_Error_Json');
      return null;
    }
  }

  #cached(complaint?: DataAnalysisKey): HostRow {
    const text = LocalStorage.getLocalData(TARV_HOST_CACHE);
    if (!text) return TARV_HOST_DEFAULT;
    try {
      const config = read(text);
      if (config) return pick(config);
    } catch {
      // Said below.
    }
    LogUtil.err('HostList', 'There is error parse Host config on Cache');
    if (complaint) this.report(complaint);
    return TARV_HOST_DEFAULT;
  }
}

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { settings } from '#data/settings';
import { LocalStorage } from '#framework/util/LocalStorage';
import { HostList, randomHost, TARV_HOST_DEFAULT, type HostRow } from './HostList';

const GOOD = JSON.stringify({ GS: [['one.example', 1, 2, 5, 1]], default: ['spare.example', 3, 4] });

let reports: string[];
let addresses: string[];

beforeEach(() => {
  settings.server.hostList = 'https://files.example/config/ginhostconfig.json';
  reports = [];
  addresses = [];
});

afterEach(() => {
  settings.server.hostList = '';
  vi.restoreAllMocks();
  LocalStorage.saveLocalData('TarvHostCache', '');
});

async function load(answer: () => Promise<Response>) {
  vi.spyOn(globalThis, 'fetch').mockImplementation((url) => {
    addresses.push(url as string);
    return answer();
  });
  const onFound = vi.fn();
  await new HostList((event) => reports.push(event)).load(onFound);
  return onFound.mock.calls;
}

const respondWith = (text: string) => () => Promise.resolve(new Response(text));

test('keeps using the last valid server list if a download fails', async () => {
  const spaced = ` ${GOOD}`;
  expect(await load(respondWith(spaced))).toEqual([['one.example', 1, 2]]);
  expect(addresses[0]).toMatch(/ginhostconfig\.json\?t=\d+$/);
  expect(LocalStorage.getLocalData('TarvHostCache')).toBe(spaced);
  expect(reports.splice(0)).toEqual(['Server_Config_Success']);

  const failures: [() => Promise<Response>, ...string[]][] = [
    [respondWith(''), 'Server_Config_Error_Null'],
    [respondWith('<html>'), 'Server_Config_Error_Json', 'Server_Config_Error_Null'],
    [respondWith('{"GS":[],"default":["a",1,2]}'), 'Server_Config_Error_Null'],
    [
      respondWith('{"GS":[["a",0,2,1],["",1,2,1],["a",1,65536,1],null],"default":["a",1,2]}'),
      'Server_Config_Error_Null',
    ],
    [() => Promise.resolve(new Response('', { status: 500 })), 'Server_Config_Error2'],
    [() => Promise.reject(new TypeError('Failed to fetch')), 'Server_Config_Error1'],
    [() => Promise.reject(new DOMException('', 'TimeoutError')), 'Server_Config_Timeout'],
  ];
  for (const [answer, ...events] of failures) {
    expect(await load(answer)).toEqual([['one.example', 1, 2]]);
    expect(reports.splice(0)).toEqual(events);
  }
});

test('uses the built-in server address if there is no server list', async () => {
  const builtIn = [TARV_HOST_DEFAULT.slice(0, 3)];
  expect(await load(respondWith(''))).toEqual(builtIn);
  settings.server.hostList = '';
  addresses = [];
  expect(await load(respondWith(GOOD))).toEqual(builtIn);
  expect(addresses).toEqual([]);

  LocalStorage.saveLocalData('TarvHostCache', '{');
  reports = [];
  const onFound = vi.fn();
  new HostList((event) => reports.push(event)).loadFromCache(onFound);
  expect([onFound.mock.calls, reports]).toEqual([builtIn, ['Server_Config_Error_Cache']]);
});

test('selects servers in proportion to their weights', () => {
  const spare: HostRow = ['spare', 1, 1];
  const pick = (draw: number, ...weights: unknown[]) => {
    vi.spyOn(Math, 'random').mockReturnValue(draw);
    return randomHost(
      weights.map((weight, index) => [String(index), 1, 1, weight]),
      spare,
    )[0];
  };
  expect([0, 0.25, 0.5, 0.75].map((draw) => pick(draw, 1, 3))).toEqual(['0', '1', '1', '1']);
  expect(pick(0, 'many', -5, Infinity, null, 1)).toBe('4');
  expect(pick(0, 0, 0)).toBe('spare');
});

test.each([
  ['', '', 9481],
  ['play.example.com:443', 'play.example.com', 443],
])(
  'a build with the server address "%s" connects to host "%s" on port %i',
  async (address, host, webPort) => {
    vi.resetModules();
    vi.stubEnv('VITE_SERVER', address);
    const { settings } = await import('#data/settings');
    vi.unstubAllEnvs();
    expect(settings.server).toMatchObject({ host, webPort });
  },
);

import { afterEach, expect, it, vi } from 'vitest';
import { runtime } from '#data/Config';
import { LogUtil } from './LogUtil';

afterEach(() => {
  runtime.os = 'Browser';
  vi.restoreAllMocks();
});

it('logs objects unchanged in browsers, and as text in apps', () => {
  const info = vi.spyOn(console, 'info').mockImplementation(() => {});
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const value = { a: 1 };
  LogUtil.debug('GameUtils', value);
  expect(info).toHaveBeenCalledWith('[Debug][GameUtils] ', value);

  runtime.os = 'Android';
  LogUtil.debug('GameUtils', 'abc');
  LogUtil.err('GameUtils', 'abc', new Error('why'));
  LogUtil.printTarvelResponse('ginmatch', value);
  LogUtil.printSFSRequest('ExtensionRequest', 'ginmatch', value);
  expect(log.mock.calls.map(([line]) => line as string)).toEqual([
    '[Debug][GameUtils] "abc" ',
    expect.stringMatching(/^\[Error\]\[GameUtils\] "abc" {"message":"why","stack":.*}$/),
    expect.stringMatching(/^\[[\d-]+T[\d:.]+Z\]\[Vevarur Response\] ginmatch {"a":1}$/),
  ]);
});

it('logs an error together with its cause in a single console message', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const cause = new Error('why');
  LogUtil.err('GameUtils', 'abc', cause);
  expect(error.mock.calls).toEqual([['[Error][GameUtils] ', 'abc', cause]]);
});

it('hides personal data in the log without changing the original data', () => {
  const info = vi.spyOn(console, 'info').mockImplementation(() => {});
  const login = { type: 'guest', deviceid: '123', info: { email: 'a@b.c', list: [{ token: 'x' }] } };
  LogUtil.printTarvelRequest('login', login);
  LogUtil.printTarvelRequest('androidbuy', { purchase_data: 'x', data_signature: 'x' });
  expect(JSON.stringify(info.mock.calls)).not.toMatch(/123"|a@b\.c|"x"/);
  expect(info.mock.calls[0]![2]).toMatchObject({ type: 'guest', deviceid: '***' });
  expect(login.info.list[0]!.token).toBe('x');
});

it.each(['Browser', 'Android'] as const)(
  'logs circular objects and 64-bit integers without an error (platform: %s)',
  (os) => {
    runtime.os = os;
    vi.spyOn(console, 'info').mockImplementation(() => {});
    vi.spyOn(console, 'log').mockImplementation(() => {});
    const room: Record<string, unknown> = { id: 1n };
    room.users = [{ room }];
    LogUtil.printTarvelResponse('RoomJoin', { room });
  },
);

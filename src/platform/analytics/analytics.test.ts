import { pbkdf2Sync } from 'node:crypto';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settings } from '#data/settings';
import { loop } from '#engine/loop';
import { stubStorage } from '#testing/stubStorage';
import { DataAnalysisManager } from './DataAnalysisManager';
import type * as HashModule from './hashDeviceId';

// The real function is deliberately slow, which would delay the tests.
vi.mock('./hashDeviceId', () => ({ hashDeviceId: (id: string) => Promise.resolve(`not ${id}`) }));

let now: number;
let stored: Map<string, string>;
let posts: { url: string; body: string }[];
let answer: () => Promise<{ ok: boolean }>;
let myself: { strTRID: string } | null;

const accept = () => Promise.resolve({ ok: true });
const refuse = () => Promise.resolve({ ok: false });
const failToConnect = () => Promise.reject(new Error('No way there'));

function createManager() {
  const gameMng = { roomType: 1, gameType: 3, roomLv: 2 };
  const device = { deviceId: 'd', os: 'Android', gameVersion: '1.0.9', deviceModel: 'm' };
  return new DataAnalysisManager({ ...device, gameMng, userMng: { myself } } as never);
}

/** Advances the clock and lets requests finish. */
async function advanceTime(manager: DataAnalysisManager, seconds: number) {
  for (let i = 0; i < seconds * 10; i++) {
    now += 100;
    manager.update(0.1);
    await new Promise((done) => setImmediate(done));
  }
}

const sentEvents = () => posts.map(({ body }) => /event:(\w+)/.exec(body)![1]);
const countSavedReports = () => (JSON.parse(stored.get('AnalysisDataList') ?? '[]') as string[][]).length;

beforeEach(() => {
  now = 1_700_000_000_000;
  stored = stubStorage();
  posts = [];
  answer = accept;
  myself = { strTRID: '1007' };
  settings.analyticsHost = 'reports.example';
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(loop, 'now').mockImplementation(() => now);
  vi.stubGlobal('fetch', (url: string, { body }: { body: string }) => {
    posts.push({ url, body });
    return answer();
  });
});

afterEach(() => {
  settings.analyticsHost = '';
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('sends an analytics event with details of the game, the player and the device', async () => {
  const manager = createManager();
  manager.sendGameData('Pass_Game');
  await advanceTime(manager, 0.1);
  const gameFields = 'Room_name:Oklahoma_Gin,Room_level:2,Point:unknown,Bet:unknown';
  const playerFields = 'user_id:1007,device_id:not d,os:Android,version:1.0.9,mobile:m';
  expect(posts).toEqual([
    {
      url: 'https://reports.example/maven-logwriter/trace/log/RezUride/1.0.9',
      body: `message=${gameFields},event:Pass_Game,event_time:1700000000000,${playerFields}`,
    },
  ]);
  expect(countSavedReports()).toBe(0);
});

it('ignores an analytics event that is repeated within a second', async () => {
  const manager = createManager();
  for (const event of ['Gin_Game', 'Knock_Game', 'Gin_Game'] as const) manager.sendData(event);
  await advanceTime(manager, 1.4);
  expect(sentEvents()).toEqual(['Gin_Game']);
  await advanceTime(manager, 0.2);
  manager.sendData('Gin_Game');
  await advanceTime(manager, 4);
  expect(sentEvents()).toEqual(['Gin_Game', 'Knock_Game', 'Gin_Game']);
});

it.each([refuse, failToConnect])(
  'sends saved analytics events after a page reload if the server was unavailable before (case %#)',
  async (down) => {
    answer = down;
    const first = createManager();
    first.sendData('Gin_Game');
    first.sendData('Knock_Game');
    await advanceTime(first, 2);
    expect(sentEvents()).toEqual(['Gin_Game', 'Gin_Game']);
    expect(countSavedReports()).toBe(2);

    answer = accept;
    posts = [];
    const second = createManager();
    second.sendData('Pass_Game');
    await advanceTime(second, 5);
    expect(sentEvents()).toEqual(['Gin_Game', 'Knock_Game', 'Pass_Game']);
    expect(countSavedReports()).toBe(0);
  },
);

it('waits longer after each failed attempt to send an analytics event', async () => {
  answer = failToConnect;
  const manager = createManager();
  manager.sendData('Gin_Game');
  await advanceTime(manager, 46);
  expect(sentEvents()).toHaveLength(5);
  await advanceTime(manager, 1);
  expect(sentEvents()).toHaveLength(6);
});

it('discards an analytics event after the server has refused it five times', async () => {
  answer = () => (sentEvents().at(-1) === 'Gin_Game' ? refuse() : accept());
  const manager = createManager();
  for (const event of ['Gin_Game', 'Knock_Game', 'Pass_Game'] as const) manager.sendData(event);
  await advanceTime(manager, 50);
  expect(sentEvents()).toEqual([...Array<string>(5).fill('Gin_Game'), 'Knock_Game', 'Pass_Game']);
  expect(countSavedReports()).toBe(0);
});

it('replaces a device id with its PBKDF2 hash', async () => {
  const { hashDeviceId } = await vi.importActual<typeof HashModule>('./hashDeviceId');
  const name = pbkdf2Sync('d', 'reports', 600_000, 32, 'sha256').toString('hex');
  expect(await hashDeviceId('d')).toBe(name);
});

it("sends no analytics events until the player's id is known", async () => {
  myself = null;
  const manager = createManager();
  manager.sendData('Open_LoginPage');
  await advanceTime(manager, 2);
  expect([posts.length, countSavedReports()]).toEqual([0, 1]);
  stored.set('OFFLINE_USER_ID', '55');
  manager.sendData('Login_Game');
  await advanceTime(manager, 0.1);
  expect(posts[0]!.body).toMatch(/^message=user_id:55,event:Open_LoginPage,/);
});

it('saves no more than 300 unsent analytics events', () => {
  answer = failToConnect;
  const manager = createManager();
  for (let i = 0; i < 400; i++) {
    now += 1000;
    manager.sendData('Pass_Game');
  }
  expect(countSavedReports()).toBe(300);
});

it('neither sends nor saves events if no analytics server is configured', async () => {
  settings.analyticsHost = '';
  const manager = createManager();
  manager.sendData('Gin_Game');
  await advanceTime(manager, 2);
  expect([posts.length, stored.size]).toEqual([0, 0]);
});

import { afterEach, beforeEach, expect, test } from 'vitest';
import { startServer, type GameServer } from '../start';
import { enter, type Guest } from '../testing/Guest';

let server: GameServer;
let ann: Guest;

beforeEach(async () => {
  server = await startServer({ port: 0, settings: { coins: 7000, diamonds: 100 } });
  // The first player of all has the face that everybody may use.
  await enter('zoe', server);
  ann = await enter('ann', server);
});
afterEach(() => server.close());

const me = () => server.players.get(ann.userId);
const isUnlocked = async (icon: number) =>
  Object.values((await ann.ask('iconlist')).icons).find(({ id }) => id === icon)!.unlocked;

/** What was refused comes as an error; all else is silent. */
async function use(icon: number) {
  ann.send('editusericon', { i: icon });
  await ann.ask('reconnectStatus');
  return me().icon;
}

test('a face is paid for once, and can be used from then on', async () => {
  const first = me().icon;
  expect([first, await isUnlocked(first)]).toEqual([2, true]);
  expect(await use(4)).toBe(first);
  for (const type of [2, 1, 1]) {
    ann.send('unlockicons', { id: 4, type });
    await ann.ask('reconnectStatus');
  }
  expect([me().coins, me().diamonds, await isUnlocked(4), await use(4)]).toEqual([2000, 100, true, 4]);
  ann.send('unlockicons', { id: 5, type: 1 });
  ann.send('unlockicons', { id: 203, type: 2 });
  expect([await isUnlocked(5), await isUnlocked(203), me().diamonds]).toEqual([false, true, 0]);
  // What he began with stays his.
  expect([await use(first), await use(-1)]).toEqual([first, first]);
});

test('whoever comes from the social network without a face may take a common one', async () => {
  const bob = await enter('bob', server, 'bob77', { type: 'facebook' });
  expect(server.players.get(bob.userId).icon).toBe(-1);
  for (const i of [203, 6]) bob.send('editusericon', { i });
  await bob.ask('reconnectStatus');
  expect(server.players.get(bob.userId)).toMatchObject({ icon: 6, icons: [6] });
  bob.send('editusericon', { i: -1 });
  await bob.ask('reconnectStatus');
  expect(server.players.get(bob.userId).icon).toBe(-1);
});

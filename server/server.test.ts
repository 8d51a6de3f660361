import { afterEach, beforeEach, expect, test } from 'vitest';
import { startServer, type GameServer } from './start';
import { Guest } from './testing/Guest';

let server: GameServer;
beforeEach(async () => void (server = await startServer({ port: 0 })));
afterEach(() => server.close());

async function enter(device: string) {
  const guest = new Guest(device, server.port);
  await guest.enter();
  return guest;
}

const WISH = { gtype: 1, rtype: 1, manual: false, score: 50, bet: 0, roomLv: 1 };

test('two guests log in, meet at a table and are ready', async () => {
  const [ann, bob] = await Promise.all([enter('ann'), enter('bob')]);
  expect(ann.heard.map(({ command }) => command)).toEqual(['logined', 'getUserInfoInzone']);
  expect(ann.coins).toBe(200_000);
  await ann.ask('ginmatch', WISH);
  const starts = ann.next('starttime');
  await bob.ask('ginmatch', WISH);
  expect((await starts).i).toBe(10);
  const begins = bob.next('rummystart');
  ann.send('ready');
  bob.send('ready');
  await begins;
  console.log(ann.heard.map(({ command, message }) => command + ' ' + JSON.stringify(message)).join('\n'));
  expect(ann.coins).toBe(199_500);
});

import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { request, type IncomingMessage } from 'node:http';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { PacketType, encodeCommand, encodePacket } from './packets';
import { TestClient } from '../testing/TestClient';
import { NetworkRefusal, type NetworkHandlers, type User, type Network } from './types';
import { intValue, stringValue } from './values';
import { startNetwork } from './NetworkServer';

/** Command handlers of the small game that the clients play in these tests. */
const commands: Record<string, (user: User, network: Network, message?: Uint8Array) => void> = {
  echo: (user, _wire, message) => user.send('echo', message),
  play(user, network) {
    const plan = { name: 'table', group: 'gin@1', seats: 2, variables: { ba: 500, tip: 1 } };
    const room = network.rooms.get('table') ?? network.createRoom(plan);
    room.addUser(user, room.users.length + 1);
  },
  tell: (user, _wire, message) => user.room?.send('told', message),
  win: (user) => user.setVariables({ cp: 3_000_000_000, wc: 5 }),
  price: (user) => user.room?.setVariables({ ba: 7, tip: null }),
  idle: (user) => user.disconnect('idle'),
  fail() {
    throw new Error('A fault of the game');
  },
};

const createHandlers = (network: Network): NetworkHandlers => ({
  login({ name, message }) {
    if (name === 'banned') throw new NetworkRefusal(28, ['Not you']);
    if (name === 'fault') return Promise.reject(new Error('A fault of the game'));
    return Promise.resolve({ name, message: message ?? Buffer.alloc(0) });
  },
  onLogin(user, rejoin) {
    user.setVariables({ cp: 1 });
    user.send('logined');
    rejoin?.();
  },
  onCommand: (user, command, message) => commands[command]?.(user, network, message ?? undefined),
  join: (user, room) => network.rooms.get(room)?.addUser(user, -1),
  leave: (user) => user.room?.removeUser(user),
  sit: (user) => user.room?.setSeat(user, 2),
  stand: (user) => user.room?.setSeat(user, -1),
  chat: (user, text) => user.room?.sendChat(user, text),
  onPost() {
    throw new Error('A fault of the game');
  },
  // Users at the table keep their seats after losing the connection.
  onDisconnect: (user) => user.room ?? network.forgetUser(user),
  logout() {},
});

let network: Network;

beforeEach(async () => {
  network = await startNetwork(0, createHandlers);
});

afterEach(() => network.close());

async function connect() {
  const client = new TestClient(network.port);
  await client.connect();
  return client;
}

async function logIn(name: string) {
  const client = await connect();
  client.login(name, 'me');
  expect(await client.waitForLine('logined')).toEqual([`login ${name} me`, `${name} cp=1`, 'logined']);
  return client;
}

async function sitDown() {
  const [ann, bob] = [await logIn('ann'), await logIn('bob')];
  ann.sendCommand('play');
  expect(await ann.waitForLine(/^join/)).toEqual(['join table ba=500 tip=1: ann at 1 cp=1']);
  bob.sendCommand('play');
  expect(await bob.waitForLine(/^join/)).toEqual(['join table ba=500 tip=1: ann at 1 cp=1, bob at 2 cp=1']);
  expect(await ann.waitForLine(/^enters/)).toEqual(['enters bob at 2 cp=1']);
  return [ann, bob] as const;
}

/** Returns everything that the client has received since the previous call of `waitForLine` or `getNewEvents`. */
async function getNewEvents(client: TestClient) {
  client.sendCommand('echo', 'now');
  return (await client.waitForLine('echo now')).slice(0, -1);
}

test("users at a table receive each other's messages and changes exactly once and in order", async () => {
  const [ann, bob] = await sitDown();
  bob.sendCommand('tell', 'hello 🂡');
  bob.sendCommand('win');
  bob.sendCommand('price');
  bob.sendChat('Well played');
  bob.becomeSpectator();
  bob.becomePlayer();
  const both = [
    'told hello 🂡',
    'room ba=7 tip=undefined',
    'bob says Well played',
    'stands bob at -1',
    'sits bob at 2',
  ];
  expect(await getNewEvents(bob)).toEqual([both[0], 'bob cp=3000000000 wc=5', ...both.slice(1)]);
  expect(await getNewEvents(ann)).toEqual([both[0], 'bob cp=3000000000 wc=5', ...both.slice(1)]);

  bob.leaveRoom();
  expect(await bob.waitForLine(/^leaves/)).toEqual(['leaves bob']);
  expect(await getNewEvents(ann)).toEqual(['leaves bob']);
  ann.leaveRoom();
  await ann.waitForLine('leaves ann');
  expect(network.rooms.size).toBe(0);
});

test('reconnecting returns a user to their old seat without notifying the other players', async () => {
  const [ann, bob] = await sitDown();
  const { id } = bob.sfs.mySelf;
  bob.sfs.killConnection();
  await bob.waitForLine(/^lost/);
  const again = await logIn('bob');
  expect(again.sfs.mySelf.id).toBe(id);
  expect(await getNewEvents(again)).toEqual(['join table ba=500 tip=1: ann at 1 cp=1, bob at 2 cp=1']);
  again.sendCommand('tell', 'here I am');
  expect(await getNewEvents(ann)).toEqual(['told here I am']);
});

test('forgetUser removes a user from their room only if they are disconnected', async () => {
  const [ann, bob] = await sitDown();
  const user = network.users.get('bob')!;
  network.forgetUser(user);
  expect(network.users.get('bob')).toBe(user);

  bob.sfs.killConnection();
  while (user.isConnected) await new Promise(setImmediate);
  network.forgetUser(user);
  expect(await ann.waitForLine(/^leaves/)).toEqual(['leaves bob']);
  const again = await logIn('bob');
  expect(await getNewEvents(again)).toEqual([]);
});

test('a second login by the same user takes over the seat and closes the first connection', async () => {
  const [ann, bob] = await sitDown();
  const again = await logIn('bob');
  expect(await bob.waitForLine(/^lost/)).toEqual(['lost: kick']);
  expect(await getNewEvents(again)).toEqual(['join table ba=500 tip=1: ann at 1 cp=1, bob at 2 cp=1']);
  again.sendCommand('idle');
  expect(await again.waitForLine(/^lost/)).toEqual(['lost: idle']);
  expect(await getNewEvents(ann)).toEqual([]);
});

test('a client stays connected after its login or join request was refused', async () => {
  const ann = await connect();
  ann.login('banned');
  expect(await ann.waitForLine(/^no login/)).toEqual(['no login: Not you']);
  ann.login('ann', 'me');
  await ann.waitForLine('logined');
  ann.joinRoom('nowhere');
  expect(await ann.waitForLine(/^no join/)).toHaveLength(1);
});

test('another user can log in on the same connection after a logout', async () => {
  const [ann, bob] = await sitDown();
  bob.logout();
  expect(await bob.waitForLine('logout')).toEqual(['logout']);
  expect(await ann.waitForLine(/^leaves/)).toEqual(['leaves bob']);
  bob.login('eve', 'me');
  expect(await bob.waitForLine('logined')).toEqual(['login eve me', 'eve cp=1', 'logined']);
});

test('messages of any length arrive unchanged', async () => {
  const ann = await logIn('ann');
  for (const length of [700, 24_000, 30_000, 90_000]) {
    // Random text hardly compresses, so the packets are long as well.
    let noise = 1;
    const letter = () => String.fromCharCode(33 + ((noise = (noise * 48_271) % 0x7fffffff) % 90));
    const text = Array.from({ length }, letter).join('');
    ann.sendCommand('echo', text);
    expect(await ann.waitForLine(/^echo/)).toEqual([`echo ${text}`]);
  }
});

const encodeLogin = (name: string) => encodePacket(PacketType.login, { un: stringValue(name) });

/** Logs in with a plain web socket, which can send any data. */
async function logInWithSocket(name: string) {
  const socket = new WebSocket(`ws://127.0.0.1:${network.port}/BlueBox/websocket`);
  await once(socket, 'open');
  socket.send(encodeLogin(name));
  await once(socket, 'message');
  return socket;
}

const playCommand = encodeCommand('play', -1);

test.each([
  ['a malformed packet', Buffer.from('80ffff', 'hex')],
  ['a text message instead of a binary one', 'hello'],
  ['a huge packet', Buffer.alloc(600_000)],
  ['an incomplete packet before a complete one', [playCommand.subarray(0, -5), playCommand]],
  ['a field of the wrong type', encodePacket(PacketType.command, { c: intValue(1) })],
  ['an error in the handler of a command', encodePacket(PacketType.command, { c: stringValue('fail') })],
  ['a flood of small packets', Array<Buffer>(5000).fill(encodePacket(PacketType.ping, {}))],
  ['an error in the handler of a login', encodeLogin('fault'), true],
])("%s closes only the sender's connection", async (_name, sent, isFirst = false) => {
  const [ann, bob] = await sitDown();
  const socket = new WebSocket(`ws://127.0.0.1:${network.port}/BlueBox/websocket`);
  await once(socket, 'open');
  if (!isFirst) {
    socket.send(encodeLogin('eve'));
    await once(socket, 'message');
  }
  socket.on('error', () => {});
  for (const packet of [sent].flat()) socket.send(packet);
  await once(socket, 'close');
  bob.sendCommand('tell', 'Your turn');
  expect(await getNewEvents(ann)).toEqual(['told Your turn']);
  expect([...network.users.keys()]).toEqual(['ann', 'bob']);
});

test('a packet that arrives in parts is not handled until it is complete', async () => {
  const [ann] = await sitDown();
  const [begin, rest] = [playCommand.subarray(0, 9), playCommand.subarray(9)];
  const gone = await logInWithSocket('eve');
  gone.send(begin, { fin: false });
  gone.terminate();
  await expect.poll(() => network.users.has('eve')).toBe(false);
  const back = await logInWithSocket('eve');
  back.send(begin, { fin: false });
  expect(await getNewEvents(ann)).toEqual([]);
  back.send(rest);
  expect(await ann.waitForLine(/^enters/)).toEqual(['enters eve at 3 cp=1']);
});

test('an HTTP request that is cut off or fails does not affect the players', async () => {
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
  const [ann, bob] = await sitDown();
  const post = () => request({ port: network.port, path: '/paid', method: 'POST' });
  const cut = post();
  // Send part of the request body before cutting the connection.
  await new Promise<void>((done) => cut.setHeader('content-length', 100).write('payload=', () => done()));
  cut.destroy();
  await expect(once(cut, 'close')).rejects.toThrow('hang up');
  const [answer] = (await once(post().end('payload=1'), 'response')) as [IncomingMessage];
  answer.resume();
  expect(answer.statusCode).toBe(500);
  expect(consoleError.mock.calls).toEqual([['POST /paid failed:', expect.any(Error)]]);
  consoleError.mockRestore();
  bob.sendCommand('tell', 'Your turn');
  expect(await getNewEvents(ann)).toEqual(['told Your turn']);
});

test("an error in a request handler is logged with the command and the sender's name", async () => {
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
  const eve = await logIn('eve');
  eve.sendCommand('fail');
  await eve.waitForLine(/^lost/);
  expect(consoleError.mock.calls).toEqual([
    ['"fail" from eve failed, closing the connection:', expect.any(Error)],
  ]);
  consoleError.mockRestore();
});

test('a client that stops reading is disconnected before too much data is buffered for it', async () => {
  const [ann, bob] = await sitDown();
  const eve = await logInWithSocket('eve');
  eve.pause();
  const user = network.users.get('eve')!;
  // The operating system buffers some of the messages, so it takes several to reach the limit.
  const most = 100;
  let sent = 0;
  for (; user.isConnected && sent < most; sent++) {
    user.send('news', randomBytes(300_000));
    await new Promise(setImmediate);
  }
  expect(sent).toBeLessThan(most);
  bob.sendCommand('tell', 'Your turn');
  expect(await getNewEvents(ann)).toEqual(['told Your turn']);
});

test('startNetwork throws if the port is in use', async () => {
  await expect(startNetwork(network.port, createHandlers)).rejects.toThrow('EADDRINUSE');
});

import { once } from 'node:events';
import { WebSocket } from 'ws';
import { encode } from '#network/protocol/codec';
import { ZONE } from '#network/protocol/routes';
import { encodeRequest } from '../messages';
import { startServer } from '../start';
import { PacketType, encodeCommand, encodePacket, createMessageParameters } from '../network/packets';
import { stringValue } from '../network/values';
import { MATCH_REQUEST } from './Guest';

const LOWEST_STAKE = 500;

const createLoginPacket = (deviceId: string) =>
  encodePacket(PacketType.login, {
    zn: stringValue(ZONE),
    un: stringValue(''),
    pw: stringValue(''),
    p: createMessageParameters(
      encode('C2S_Login', {
        isaccount: true,
        type: 'guest',
        deviceid: deviceId,
        platform: 4,
        version: '1',
        release: 1,
      }),
    ),
  });

/**
 * Logs in a player with a minimal client that only looks for certain words in the received packets. A full client would
 * use more processor time than the server.
 */
async function logInPlayer(port: number, deviceId: string) {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/BlueBox/websocket`);
  const waitForWord = (word: string) =>
    new Promise<void>((resolve) => {
      const listener = (packet: Buffer) => {
        if (!packet.includes(word)) return;
        socket.off('message', listener);
        resolve();
      };
      socket.on('message', listener);
    });
  await once(socket, 'open');
  const loginAnswer = waitForWord('logined');
  socket.send(createLoginPacket(deviceId));
  await loginAnswer;
  return { socket, waitForWord };
}

/**
 * Measures how fast the server pairs players. All of them search at the same moment, and each stake is requested by
 * exactly two players. Returns the time in milliseconds until the last pair has met.
 */
export async function timeMatchmaking(pairCount: number) {
  const server = await startServer({ port: 0 });
  const players = [];
  for (let playerIndex = 0; playerIndex < 2 * pairCount; playerIndex++)
    players.push(await logInPlayer(server.port, `player ${playerIndex}`));
  const allPaired = Promise.all(players.map(({ waitForWord }) => waitForWord('starttime')));
  const startTime = performance.now();
  players.forEach(({ socket }, playerIndex) => {
    // Players with the same stake send their requests far apart, so up to half of all players are waiting at the same
    // time.
    const request = { ...MATCH_REQUEST, manual: true, bet: LOWEST_STAKE + (playerIndex % pairCount) };
    socket.send(encodeCommand('ginmatch', -1, encodeRequest('ginmatch', request)!));
  });
  await allPaired;
  const milliseconds = performance.now() - startTime;
  await server.close();
  return milliseconds;
}

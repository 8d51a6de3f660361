import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { PacketType, decodePacket, encodePacket, createMessageParameters } from './packets';
import { intValue, stringValue, MalformedDataError, decodeValue, encodeValue, type Value } from './values';
import { encodeUserVariables } from './variables';

test.each([
  [
    'a handshake',
    '80003212000300016302000001610300000001701200020003617069080005312e382e360002636c08000a4a617661536372697074',
    encodePacket(PacketType.handshake, { api: stringValue('1.8.6'), cl: stringValue('JavaScript') }),
  ],
  [
    'the answer to a handshake',
    '80004d12000300016302000001610300000001701200030002746b080020303132333435363738396162636465663031323334353637383961626364656600026374040000040000026d73040007a120',
    encodePacket(PacketType.handshake, {
      tk: stringValue('0123456789abcdef0123456789abcdef'),
      ct: intValue(1024),
      ms: intValue(500_000),
    }),
  ],
  [
    'a game command',
    '80003a120003000163020100016103000d00017012000300016308000867696e6d6174636800017204ffffffff00017012000100016d0800044341453d',
    encodePacket(PacketType.command, {
      c: stringValue('ginmatch'),
      r: intValue(-1),
      p: createMessageParameters(Uint8Array.of(8, 1)),
    }),
  ],
  [
    'a coin balance above the 32-bit range',
    '800038120003000163020000016103000c00017012000200017504000000010002766c110001110004080002637002030741e65a0bc00000000100',
    encodePacket(PacketType.userVariables, {
      u: intValue(1),
      vl: encodeUserVariables({ cp: 3_000_000_000 }),
    }),
  ],
])('%s is encoded to the expected bytes and can be decoded again', (_name, hex, packet) => {
  expect(packet.toString('hex')).toBe(hex);
  const { action, fields } = decodePacket(Buffer.from(hex, 'hex'));
  expect(encodePacket(action, Object.fromEntries(fields))).toEqual(packet);
});

test('values of all types stay the same when they are encoded and decoded', () => {
  const values: Value[] = [
    { type: 'null', data: null },
    { type: 'bool', data: true },
    { type: 'byte', data: 255 },
    { type: 'short', data: -2 },
    { type: 'int', data: -3 },
    { type: 'long', data: -(2n ** 60n) },
    { type: 'float', data: 0.5 },
    { type: 'double', data: 0.1 },
    { type: 'string', data: 'Zoë 🂡' },
    { type: 'text', data: 'é'.repeat(40_000) },
    { type: 'bools', data: [true, false] },
    { type: 'bytes', data: Buffer.from([1, 2]) },
    { type: 'shorts', data: [-1, 1] },
    { type: 'ints', data: [-1, 1] },
    { type: 'longs', data: [-1n, 1n] },
    { type: 'floats', data: [0.5] },
    { type: 'doubles', data: [0.1] },
    { type: 'strings', data: ['', 'a'] },
    { type: 'object', data: new Map([['__proto__', intValue(1)]]) },
  ];
  const all: Value = { type: 'array', data: values };
  expect(decodeValue(encodeValue(all))).toEqual(all);
});

const pingPacket = encodePacket(PacketType.ping, {});
const body = pingPacket.subarray(3);
const createCompressedPacket = (bytes: Buffer) => {
  const size = Buffer.alloc(4);
  size.writeUInt32BE(bytes.length);
  return Buffer.concat([Buffer.of(0xa8), size, bytes]);
};

test.each([
  ['empty data', Buffer.alloc(0)],
  ['an incomplete packet', pingPacket.subarray(0, -1)],
  ['a packet with an extra byte', Buffer.concat([pingPacket, Buffer.of(0)])],
  ['an incomplete value', Buffer.concat([Buffer.of(0x80, 0, 2), Buffer.of(8, 0xff)])],
  ['a value of an unknown type', Buffer.of(0x80, 0, 1, 99)],
  ['a value that is not a packet', Buffer.of(0x80, 0, 1, 0)],
  [
    'a ping that is marked as a game command',
    Buffer.from(pingPacket.toString('hex').replace('6302' + '00', '630201'), 'hex'),
  ],
  ['uncompressed data that is marked as compressed', createCompressedPacket(body)],
  ['compressed data that expands to 100 MB', createCompressedPacket(deflateSync(Buffer.alloc(100_000_000)))],
  ['a list with a forged length', createCompressedPacket(deflateSync(Buffer.of(10, 0xff, 0xff, 0xff, 0xff)))],
  [
    'values nested too deeply',
    createCompressedPacket(deflateSync(Buffer.alloc(300_000, Buffer.of(17, 0, 1)))),
  ],
])('decodePacket rejects %s', (_name, bytes) => {
  expect(() => decodePacket(bytes)).toThrow(MalformedDataError);
});

test('decodePacket reads a compressed packet', () => {
  expect(decodePacket(createCompressedPacket(deflateSync(body)))).toEqual({
    action: PacketType.ping,
    fields: new Map(),
  });
});

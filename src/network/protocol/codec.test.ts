import protobuf from 'protobufjs';
import { expect, it } from 'vitest';
import { readSchemas } from '../../../resources/Proto/compile.js';
import { decode, encode, type MessageType } from './codec';
import { schema } from './generated/schema';

/** Returns a generator of pseudo-random numbers. The numbers are the same in every test run. */
function random(seed: number) {
  return () => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return seed / 2 ** 32;
  };
}

const reference = readSchemas();
const types = Object.keys(schema) as MessageType[];

/** A value to encode, and the value that is expected after decoding it. */
interface Sample<T = unknown> {
  readonly sent: T;
  readonly decoded: T;
}

/** Creates a random value for a field. For lists, this is one element. */
function createValue(field: protobuf.Field, next: () => number): Sample {
  if (field.resolvedType instanceof protobuf.Type) return createRecord(field.resolvedType, next);
  const number = Math.floor((next() - 0.5) * 2 ** (next() * 32));
  const unchanged = (value: unknown): Sample => ({ sent: value, decoded: value });
  switch (field.type) {
    case 'int64': {
      const long = Math.floor((next() - 0.5) * 2 ** (next() * 54));
      return next() < 0.5 ? unchanged(long) : { sent: String(long), decoded: long };
    }
    case 'string':
      return unchanged('é'.repeat(next() * 50) + number);
    case 'bool':
      return unchanged(next() < 0.5);
    case 'float':
      return unchanged(Math.fround(next()));
    case 'double':
      return unchanged(next());
    default:
      return unchanged(number);
  }
}

/** Creates a record with random values in all fields. */
function createRecord(type: protobuf.Type, next: () => number): Sample<object> {
  const sent: Record<string, unknown> = {};
  const decoded: Record<string, unknown> = {};
  for (const field of type.fieldsArray) {
    if (field.repeated) {
      const values = Array.from({ length: Math.floor(next() * 4) }, () => createValue(field, next));
      sent[field.name] = values.map((value) => value.sent);
      // Decoded lists are objects with keys from 1.
      decoded[field.name] = Object.fromEntries(values.map((value, index) => [index + 1, value.decoded]));
    } else {
      const value = createValue(field, next);
      sent[field.name] = value.sent;
      decoded[field.name] = value.decoded;
    }
  }
  return { sent, decoded };
}

it('encodes every message like the standard protocol buffers library, and decodes the result', () => {
  for (const type of types) {
    const standard = reference.lookupType(`proto.${type}`);
    const next = random(type.length);
    for (let round = 0; round < 3; round++) {
      const { sent, decoded } = createRecord(standard, next);
      const bytes = encode(type, sent);
      expect(decode(type, bytes), type).toEqual(decoded);
      expect(Buffer.from(bytes), type).toEqual(
        Buffer.from(standard.encode(standard.fromObject(sent)).finish()),
      );
    }
  }
});

it.each<[why: string, type: MessageType, record: object]>([
  ['has no "cards"', 'C2S_Rummy_Discard', { card: 1, cards: [] }],
  ['needs "card"', 'C2S_Rummy_Discard', { card: null }],
  ['"card" is no int32', 'C2S_Rummy_Discard', { card: '1' }],
  ['invalid int32', 'C2S_Rummy_Discard', { card: 1.5 }],
  ['"i" is no int64', 'Common_L', { i: '' }],
  ['"is" is not a list', 'Common_SS', { is: 'advnum' }],
  ['Group: "cards" is no int32', 'C2S_Rummy_Declare', { group: [{ style: 1, cards: [null] }] }],
])('throws an error for invalid records: %s', (why, type, record) => {
  expect(() => encode(type, record)).toThrow(why);
});

it('skips unknown fields and decodes packed lists of numbers, which other servers may send', () => {
  const newer = [0x7a, 1, 65]; // field 15: a string
  const packed = [0x0a, 3, 5, 0xac, 0x02]; // field 1: the numbers 5 and 300
  expect(decode('Common_IS', Uint8Array.of(...newer, ...packed, 0x08, 7))).toEqual({
    is: { 1: 5, 2: 300, 3: 7 },
  });
});

it('distinguishes between a missing field and 0', () => {
  expect(decode('Common_I', Uint8Array.of())).toEqual({ i: null });
  expect(decode('Common_I', Uint8Array.of(8, 0))).toEqual({ i: 0 });
});

it('throws an error if a message is cut off or lacks a required field', () => {
  const bytes = encode('S2C_Rummy_Discard', { playerId: 1, card: 300, roundId: 5 });
  for (let length = 0; length < bytes.length; length++)
    expect(() => decode('S2C_Rummy_Discard', bytes.subarray(0, length))).toThrow();
});

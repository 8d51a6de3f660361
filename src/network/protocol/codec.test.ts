import protobuf from 'protobufjs';
import { expect, it } from 'vitest';
import { readSchemas } from '../../../resources/Proto/compile.js';
import { decode, encode, type MessageType } from './codec';
import { schema } from './generated/schema';

/** Returns a generator of pseudo-random numbers, which are the same in every run. */
function random(seed: number) {
  return () => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return seed / 2 ** 32;
  };
}

const reference = readSchemas();
const types = Object.keys(schema) as MessageType[];

/** Returns a record with random values in all fields, and the record that is expected after decoding it. */
function sample(type: protobuf.Type, next: () => number): [sent: object, heard: object] {
  const value = (field: protobuf.Field): [unknown, unknown] => {
    if (field.resolvedType instanceof protobuf.Type) return sample(field.resolvedType, next);
    const number = Math.floor((next() - 0.5) * 2 ** (next() * 32));
    const same = <T>(it: T): [T, T] => [it, it];
    switch (field.type) {
      case 'int64': {
        const long = Math.floor((next() - 0.5) * 2 ** (next() * 54));
        return next() < 0.5 ? same(long) : [String(long), long];
      }
      case 'string':
        return same('é'.repeat(next() * 50) + number);
      case 'bool':
        return same(next() < 0.5);
      case 'float':
        return same(Math.fround(next()));
      case 'double':
        return same(next());
      default:
        return same(number);
    }
  };
  const sent: Record<string, unknown> = {};
  const heard: Record<string, unknown> = {};
  for (const field of type.fieldsArray) {
    if (field.repeated) {
      const values = Array.from({ length: Math.floor(next() * 4) }, () => value(field));
      sent[field.name] = values.map(([item]) => item);
      heard[field.name] = Object.fromEntries(values.map(([, item], index) => [index + 1, item]));
    } else {
      [sent[field.name], heard[field.name]] = value(field);
    }
  }
  return [sent, heard];
}

it('encodes all messages like the standard library, and decodes them again', () => {
  for (const type of types) {
    const standard = reference.lookupType(`proto.${type}`);
    const next = random(type.length);
    for (let round = 0; round < 3; round++) {
      const [sent, heard] = sample(standard, next);
      const bytes = encode(type, sent);
      expect(decode(type, bytes), type).toEqual(heard);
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
  ['"is" is no list', 'Common_SS', { is: 'advnum' }],
  ['Group: "cards" is no int32', 'C2S_Rummy_Declare', { group: [{ style: 1, cards: [null] }] }],
])('throws an error for invalid records: %s', (why, type, record) => {
  expect(() => encode(type, record)).toThrow(why);
});

it('decodes messages with unknown fields and packed numbers, which other servers may send', () => {
  const newer = [0x7a, 1, 65]; // field 15: a text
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

import { BinaryReader, BinaryWriter, WireType } from '@bufbuild/protobuf/wire';
import { table, type KeyedList } from '#data/TableUtil';
import type { Messages } from './generated/messages';
import { schema } from './generated/schema';

/** Name of a message type that has a schema. */
export type MessageType = keyof typeof schema;

type Fields = Record<string, unknown>;

interface Field {
  readonly name: string;
  readonly fieldNumber: number;
  /** A scalar type such as "int32", or the name of another message type. */
  readonly type: string;
  readonly wireType: WireType;
  readonly isList: boolean;
  readonly isRequired: boolean;
}

const WIRE_TYPES: Record<string, WireType> = {
  int32: WireType.Varint,
  int64: WireType.Varint,
  bool: WireType.Varint,
  float: WireType.Bit32,
  double: WireType.Bit64,
};

const parsedFields = new Map<string, Field[]>();

/**
 * Returns the fields of a message type. Each schema is parsed on first use because only a few are needed at startup.
 */
function getFields(type: string): Field[] {
  let fields = parsedFields.get(type);
  if (!fields) {
    const fieldMatches = schema[type as MessageType].matchAll(/(\w+)([!?*])([\w.]+)=(\d+)/g);
    fields = Array.from(fieldMatches, ([, name, marker, valueType, fieldNumber]) => ({
      name: name!,
      fieldNumber: Number(fieldNumber),
      type: valueType!,
      wireType: WIRE_TYPES[valueType!] ?? WireType.LengthDelimited,
      isList: marker === '*',
      isRequired: marker === '!',
    }));
    parsedFields.set(type, fields);
  }
  return fields;
}

function readValue(reader: BinaryReader, type: string): unknown {
  switch (type) {
    case 'int32':
      return reader.int32();
    case 'int64':
      return Number(reader.int64());
    case 'bool':
      return reader.bool();
    case 'string':
      return reader.string();
    case 'double':
      return reader.double();
    case 'float':
      return reader.float();
    default:
      return readMessage(reader, type, reader.uint32() + reader.pos);
  }
}

function addValue(record: Fields, { name, isList }: Field, value: unknown) {
  if (isList) (record[name] as unknown[]).push(value);
  else record[name] = value;
}

function readMessage(reader: BinaryReader, type: string, endPosition: number): Fields {
  const fields = getFields(type);
  const record: Fields = {};
  for (const { name, isList } of fields) record[name] = isList ? [] : null;

  while (reader.pos < endPosition) {
    const [fieldNumber, wireType] = reader.tag();
    const field = fields.find((candidate) => candidate.fieldNumber === fieldNumber);
    if (field?.wireType === wireType) {
      addValue(record, field, readValue(reader, field.type));
    } else if (field?.isList && wireType === WireType.LengthDelimited) {
      // Servers may pack a list of numbers into one field.
      const numberReader = new BinaryReader(reader.bytes());
      while (numberReader.pos < numberReader.len)
        addValue(record, field, readValue(numberReader, field.type));
    } else {
      reader.skip(wireType, fieldNumber);
    }
  }
  if (reader.pos !== endPosition) throw new Error(`${type} is cut off`);

  for (const { name, isList, isRequired } of fields) {
    if (isList) record[name] = table.createFromArray(record[name] as unknown[]);
    else if (isRequired && record[name] === null) throw new Error(`${type} lacks "${name}"`);
  }
  return record;
}

const isInt64 = (value: unknown): value is number | string =>
  typeof value === 'string' ? /^-?\d+$/.test(value) : Number.isInteger(value);

/** Writes a value, or returns false if it does not have the given type. */
function writeValue(writer: BinaryWriter, type: string, value: unknown): boolean {
  if (type === 'int32' && typeof value === 'number') writer.int32(value);
  else if (type === 'int64' && isInt64(value)) writer.int64(value);
  else if (type === 'bool' && typeof value === 'boolean') writer.bool(value);
  else if (type === 'string' && typeof value === 'string') writer.string(value);
  else if (type === 'double' && typeof value === 'number') writer.double(value);
  else if (type === 'float' && typeof value === 'number') writer.float(value);
  else if (type in schema && typeof value === 'object' && value !== null) {
    writer.fork();
    writeMessage(writer, type, value as Fields);
    writer.join();
  } else return false;
  return true;
}

function writeMessage(writer: BinaryWriter, type: string, record: Fields) {
  const fields = getFields(type);
  // Without this check, a misspelt field would be lost silently.
  for (const key of Object.keys(record))
    if (!fields.some(({ name }) => name === key)) throw new Error(`${type} has no "${key}"`);

  for (const { name, fieldNumber, type: valueType, wireType, isList, isRequired } of fields) {
    const value = record[name] ?? null;
    if (value === null && isRequired) throw new Error(`${type} needs "${name}"`);
    if (value === null) continue;
    if (isList && !Array.isArray(value)) throw new Error(`${type}: "${name}" is not a list`);
    for (const item of isList ? (value as unknown[]) : [value]) {
      writer.tag(fieldNumber, wireType);
      // The error does not contain the value, which may be a secret.
      if (!writeValue(writer, valueType, item)) throw new Error(`${type}: "${name}" is no ${valueType}`);
    }
  }
}

/** Converts a record to the bytes of a message. Throws an error if the record does not match the message type. */
export function encode(type: MessageType, record: object): Uint8Array {
  const writer = new BinaryWriter();
  writeMessage(writer, type, record as Fields);
  return writer.finish();
}

/** Converts the bytes of a message to a record. Throws an error if they are not a valid message of this type. */
export function decode(type: MessageType, bytes: Uint8Array): object {
  return readMessage(new BinaryReader(bytes), type, bytes.length);
}

const createEmptyFields = (fields: readonly Field[]) =>
  Object.fromEntries(fields.map(({ name, isList }) => [name, isList ? {} : null]));

/**
 * Creates the record for a message without data. It has no keys of its own, but every field of the message type can be
 * read and is null or an empty list.
 */
export function createEmptyRecord(type: MessageType): object {
  return Object.create(createEmptyFields(getFields(type))) as object;
}

/** The fields that may be missing in a message. */
type OptionalFields<T> = {
  [K in keyof T as null extends T[K] ? K : T[K] extends KeyedList<unknown> ? K : never]: T[K];
};

/**
 * Returns all optional fields of a message type as null or an empty list. Used as default values for messages that the
 * client creates itself.
 */
export const createEmptyOptionalFields = <T extends MessageType & keyof Messages>(type: T) =>
  createEmptyFields(getFields(type).filter(({ isRequired }) => !isRequired)) as OptionalFields<Messages[T]>;

import { BinaryWriter, WireType } from '@bufbuild/protobuf/wire';
import { schema } from '#network/protocol/generated/schema';
import { getRoute, routes } from '#network/protocol/routes';

const INTEGERS = [0, 1, 2, 3, 4, 5, 10, 100, 1000, -1, -5, -(2 ** 31), 2 ** 31 - 1];
const LONG_INTEGERS = [...INTEGERS, 2 ** 53, -(2 ** 53), '9223372036854775807', '-9223372036854775808'];
const NON_INTEGERS = [0.5, -0.1, NaN, Infinity, 1e300];
const TEXTS = ['', ' ', '0', '-1', '1001:', '{"orderId":{}}', '%', '\u0000', '🂡', "'; --", '__proto__'];
const LONG_TEXT = 'é'.repeat(5000);

/** Maximum size of a message in bytes. Longer messages do not fit into the request parameter that carries them. */
const MAX_MESSAGE_BYTES = 45_000;

const pick = <T>(random: () => number, list: readonly T[]) => list[Math.floor(random() * list.length)]!;

/**
 * Matches one field in the text definition of a message type: name, label ("!" for a required field, "*" for a list),
 * value type and number.
 */
const FIELD_PATTERN = /(\w+)([!?*])([\w.]+)=(\d+)/g;

/** Creates requests with random, forged or broken data, as a faulty or malicious client might send them. */
export class RandomRequests {
  /** Numbers and strings recently received from the server, such as ids, cards and rooms. */
  readonly #numbers: number[] = [];
  readonly #texts: string[] = [];

  constructor(private readonly random: () => number) {}

  collectValues(data: unknown) {
    if (typeof data === 'object' && data) for (const part of Object.values(data)) this.collectValues(part);
    else if (typeof data === 'number') this.#addValue(this.#numbers, data);
    else if (typeof data === 'string') this.#addValue(this.#texts, data);
  }

  #addValue<T>(list: T[], value: T) {
    if (list.includes(value)) return;
    list.push(value);
    if (list.length > 200) list.shift();
  }

  /** Returns all commands in random order, even those that normally only the server sends. */
  shuffleCommands() {
    return Object.keys(routes)
      .map((command) => ({ command, position: this.random() }))
      .sort((a, b) => a.position - b.position)
      .map(({ command }) => command);
  }

  createMessage(command: string, faultProbability = 0): Uint8Array | null {
    const { request } = getRoute(command) as { request?: keyof typeof schema };
    if (!request || !Object.hasOwn(schema, request)) return null;
    const writer = new BinaryWriter();
    this.#writeMessage(writer, request, faultProbability);
    const bytes = writer.finish();
    return bytes.length > MAX_MESSAGE_BYTES ? this.createMessage(command, faultProbability) : bytes;
  }

  #writeMessage(writer: BinaryWriter, type: keyof typeof schema, faultProbability: number) {
    const { random } = this;
    for (const [, , label, valueType, fieldNumber] of schema[type].matchAll(FIELD_PATTERN)) {
      const isLeftOut = random() < faultProbability || (label !== '!' && random() < 0.2);
      if (isLeftOut) continue;
      const count = label === '*' ? this.#pickListLength() : 1;
      for (let item = 0; item < count; item++)
        this.#writeField(
          writer,
          Number(fieldNumber),
          valueType!,
          faultProbability,
          random() < faultProbability,
        );
    }
  }

  #pickListLength() {
    const rareLength = this.random() < 0.05 ? 1000 : 1;
    return pick(this.random, [0, 1, 2, 3, 10, 11, rareLength]);
  }

  #writeField(
    writer: BinaryWriter,
    fieldNumber: number,
    type: string,
    faultProbability: number,
    hasWrongType: boolean,
  ) {
    const { random } = this;
    if (hasWrongType) writer.tag(fieldNumber, WireType.Bit64).double(pick(random, NON_INTEGERS));
    else if (type === 'int32') writer.tag(fieldNumber, WireType.Varint).int32(this.#pickInteger());
    else if (type === 'int64')
      writer
        .tag(fieldNumber, WireType.Varint)
        .int64(random() < 0.5 ? this.#pickInteger() : pick(random, LONG_INTEGERS));
    else if (type === 'bool') writer.tag(fieldNumber, WireType.Varint).bool(random() < 0.5);
    else if (type === 'float')
      writer.tag(fieldNumber, WireType.Bit32).float(pick(random, [...INTEGERS, 0.5, NaN]));
    else if (type === 'double')
      writer.tag(fieldNumber, WireType.Bit64).double(pick(random, [...INTEGERS, ...NON_INTEGERS]));
    else if (type === 'string') writer.tag(fieldNumber, WireType.LengthDelimited).string(this.pickText());
    else {
      writer.tag(fieldNumber, WireType.LengthDelimited).fork();
      this.#writeMessage(writer, type as keyof typeof schema, faultProbability);
      writer.join();
    }
  }

  #pickInteger() {
    const integers = this.#numbers.filter((value) => Number.isInteger(value) && Math.abs(value) < 2 ** 31);
    return this.random() < 0.5 && integers.length ? pick(this.random, integers) : pick(this.random, INTEGERS);
  }

  pickText() {
    if (this.random() < 0.02) return LONG_TEXT;
    return this.random() < 0.5 && this.#texts.length
      ? pick(this.random, this.#texts)
      : pick(this.random, TEXTS);
  }
}

import type { KeyedList } from '#data/TableUtil';
import { decode, emptyRecord, encode, type MessageType } from '#network/protocol/codec';
import type { Messages } from '#network/protocol/generated/messages';
import { routeOf, type routes } from '#network/protocol/routes';
import type { Long } from '#network/protocol/generated/requests';
import type { Answer, RequestData, Sendable, ServerCommand } from '#network/protocol/types';
import { Malformed } from './wire/values';

/*
 * The client's own list of commands, read from the other side: what it sends is heard here, what it hears is sent.
 */

type Plain = string | number | boolean | null | undefined;

/** A message as it is written: lists are arrays, and what may be absent can be left out. */
type Written<T> = T extends Plain
  ? T
  : T extends KeyedList<infer Item>
    ? readonly Written<Item>[]
    : { readonly [K in keyof T as null extends T[K] ? never : K]: Written<T[K]> } & {
        readonly [K in keyof T as null extends T[K] ? K : never]?: Written<T[K]>;
      };

/** A message as it is read: nothing is left out, absent fields are null, and lists are keyed from 1. */
export type Read<T> = [Long] extends [T]
  ? Exclude<T, string>
  : T extends Plain
    ? T
    : T extends readonly (infer Item)[]
      ? KeyedList<Read<Item>>
      : { readonly [K in keyof T]-?: Read<Exclude<T[K], undefined>> };

/** What the client asks with a command. */
export type Asked<C extends Sendable> = [RequestData<C>] extends [never] ? null : Read<RequestData<C>>;

/** The name of the message that the client hears under a command. */
type NameOf<C extends ServerCommand> = (typeof routes)[C] extends
  { answer: infer Name extends keyof Messages } | { push: infer Name extends keyof Messages }
  ? Name
  : never;

/** In one table, so that the compiler works each entry out once. */
type AllTold = {
  readonly [C in ServerCommand]: [NameOf<C>] extends [never] ? void : Written<Messages[NameOf<C>]>;
};

/** What the client hears under a command; `void` where it carries nothing. */
export type Told<C extends ServerCommand> = AllTold[C];

/** Something that the server said. */
export type Heard = { [C in ServerCommand]: { command: C; data: Answer<C> } }[ServerCommand];

/** As the client reads it under the command; nothing where that carries no message. Throws where it does not fit. */
export function write<C extends ServerCommand>(command: C, message: Told<C>): Uint8Array | undefined {
  const { answer, push } = routeOf(command);
  const type = answer ?? push;
  return type && message ? encode(type as MessageType, message) : undefined;
}

/** What a client sent with a command. Throws `Malformed` for bytes that are no such message. */
export function read<C extends Sendable>(command: C, bytes: Uint8Array | null): Asked<C> {
  const { request } = routeOf(command);
  try {
    return (request ? decode(request as MessageType, bytes ?? new Uint8Array()) : null) as Asked<C>;
  } catch (cause) {
    throw new Malformed(`"${command}" came broken, ${(cause as Error).message}`, { cause });
  }
}

/** As a client hears it. */
export function readAnswer(command: string, bytes: Uint8Array | null | undefined): Heard {
  const { answer, push } = routeOf(command);
  const type = (answer ?? push) as MessageType | null | undefined;
  const data = type ? (bytes ? decode(type, bytes) : emptyRecord(type)) : {};
  return { command, data } as Heard;
}

/** As a client asks it. */
export function writeRequest<C extends Sendable>(command: C, request: RequestData<C> | undefined) {
  const type = routeOf(command).request as MessageType | undefined;
  return type && request ? encode(type, request as object) : null;
}

/** Says something to a user, or to everybody in a room. */
export function tell<C extends ServerCommand>(
  to: { send(command: string, message?: Uint8Array): void },
  command: C,
  ...[message]: Told<C> extends void ? [] : [Told<C>]
) {
  to.send(command, write(command, message as Told<C>));
}

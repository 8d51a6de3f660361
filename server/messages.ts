import type { KeyedList } from '#framework/util/TableUtil';
import type { Messages } from '#network/protocol/generated/messages';
import type { Answer, RequestData, Sendable, ServerCommand } from '#network/protocol/types';

/*
 * The client's own list of commands, read from the other side: what it sends is heard here, what it hears is sent.
 */

type Plain = string | number | boolean | null | undefined;

/** A message as it is written: lists are arrays, and what may be absent can be left out. */
export type Written<T> = T extends Plain
  ? T
  : T extends KeyedList<infer Item>
    ? readonly Written<Item>[]
    : { readonly [K in keyof T as null extends T[K] ? never : K]: Written<T[K]> } & {
        readonly [K in keyof T as null extends T[K] ? K : never]?: Written<T[K]>;
      };

/** A message as it is read: nothing is left out, absent fields are null, and lists are keyed from 1. */
export type Read<T> = T extends Plain
  ? T
  : T extends readonly (infer Item)[]
    ? KeyedList<Read<Item>>
    : { readonly [K in keyof T]-?: Read<Exclude<T[K], undefined>> };

/** What the client asks with a command. */
export type Asked<C extends Sendable> = [RequestData<C>] extends [never] ? null : Read<RequestData<C>>;

/** What the client hears under a command; `void` where it carries nothing. */
export type Told<C extends ServerCommand> =
  Answer<C> extends Messages[keyof Messages] ? Written<Answer<C>> : void;

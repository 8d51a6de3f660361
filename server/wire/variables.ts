import type { Changes, Room, User } from './types';
import { aBool, aByte, aDouble, anArray, anInt, aString, type Value } from './values';

/** The variables after a change: null takes one away. */
export const changed = <T extends object>(variables: T, changes: Changes<T>) =>
  Object.fromEntries(Object.entries({ ...variables, ...changes }).filter(([, data]) => data != null)) as T;

/** Those of the changes that are news. */
export const differences = <T extends object>(variables: T, changes: Changes<T>) =>
  Object.fromEntries(
    Object.entries(changes).filter(([name, data]) => (variables[name as keyof T] ?? null) !== data),
  ) as Changes<T>;

type Plain = string | number | boolean | null | undefined;

/** The number of its type, and the value. There are no long integers: large amounts of coins go as doubles. */
function typed(data: Plain): readonly [number, Value] {
  if (typeof data === 'boolean') return [1, aBool(data)];
  if (typeof data === 'string') return [4, aString(data)];
  if (typeof data !== 'number') return [0, { type: 'null', data: null }];
  return data === (data | 0) ? [2, anInt(data)] : [3, aDouble(data)];
}

const variableRows = (variables: object, ...flags: readonly Value[]) =>
  anArray(
    Object.entries(variables as Readonly<Record<string, Plain>>).map(([name, data]) => {
      const [type, value] = typed(data);
      return anArray([aString(name), aByte(type), value, ...flags]);
    }),
  );

export const userVariableRows = (variables: Changes<User['variables']>) =>
  variableRows(variables, aBool(false));

export const roomVariableRows = (variables: Changes<Room['variables']>) =>
  variableRows(variables, aBool(false), aBool(false));

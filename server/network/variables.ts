import type { VariableChanges, Room, User } from './types';
import { boolValue, byteValue, doubleValue, arrayValue, intValue, stringValue, type Value } from './values';

/** Returns the variables after a change. Null removes a variable. */
export const applyChanges = <T extends object>(variables: T, changes: VariableChanges<T>) =>
  Object.fromEntries(Object.entries({ ...variables, ...changes }).filter(([, data]) => data != null)) as T;

/** Returns only the changes that differ from the current variables. */
export const getRealChanges = <T extends object>(variables: T, changes: VariableChanges<T>) =>
  Object.fromEntries(
    Object.entries(changes).filter(([name, data]) => (variables[name as keyof T] ?? null) !== data),
  ) as VariableChanges<T>;

type VariableValue = string | number | boolean | null | undefined;

/**
 * Returns the variable's type number and its value. Variables cannot be long integers, so large coin amounts are sent
 * as doubles.
 */
function toTypeAndValue(data: VariableValue): readonly [number, Value] {
  if (typeof data === 'boolean') return [1, boolValue(data)];
  if (typeof data === 'string') return [4, stringValue(data)];
  if (typeof data !== 'number') return [0, { type: 'null', data: null }];
  return data === (data | 0) ? [2, intValue(data)] : [3, doubleValue(data)];
}

const encodeVariables = (variables: object, ...flags: readonly Value[]) =>
  arrayValue(
    Object.entries(variables as Readonly<Record<string, VariableValue>>).map(([name, data]) => {
      const [type, value] = toTypeAndValue(data);
      return arrayValue([stringValue(name), byteValue(type), value, ...flags]);
    }),
  );

export const encodeUserVariables = (variables: VariableChanges<User['variables']>) =>
  encodeVariables(variables, boolValue(false));

export const encodeRoomVariables = (variables: VariableChanges<Room['variables']>) =>
  encodeVariables(variables, boolValue(false), boolValue(false));

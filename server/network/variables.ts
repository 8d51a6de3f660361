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
function toTypeAndValue(variableValue: VariableValue): readonly [number, Value] {
  if (typeof variableValue === 'boolean') return [1, boolValue(variableValue)];
  if (typeof variableValue === 'string') return [4, stringValue(variableValue)];
  if (typeof variableValue !== 'number') return [0, { type: 'null', data: null }];
  return variableValue === (variableValue | 0)
    ? [2, intValue(variableValue)]
    : [3, doubleValue(variableValue)];
}

const encodeVariables = (variables: object, ...flags: readonly Value[]) =>
  arrayValue(
    Object.entries(variables as Readonly<Record<string, VariableValue>>).map(([name, variableValue]) => {
      const [type, value] = toTypeAndValue(variableValue);
      return arrayValue([stringValue(name), byteValue(type), value, ...flags]);
    }),
  );

export const encodeUserVariables = (variables: VariableChanges<User['variables']>) =>
  encodeVariables(variables, boolValue(false));

export const encodeRoomVariables = (variables: VariableChanges<Room['variables']>) =>
  encodeVariables(variables, boolValue(false), boolValue(false));

import type { RoomPlan, Changes, Room, User } from './types';
import { aBool, aByte, aDouble, anArray, anInt, aShort, aString, type Value } from './values';

/*
 * What the client reads by its position.
 */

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

export const userRow = ({ id, name, seat, variables }: User) =>
  anArray([anInt(id), aString(name), aShort(1), aShort(seat), userVariableRows(variables)]);

export function roomRow({ id, name, users, variables }: Room, { group, seats, isPrivate }: RoomPlan) {
  const seated = users.filter(({ seat }) => seat > 0).length;
  return anArray([
    ...[anInt(id), aString(name), aString(group)],
    ...[aBool(true), aBool(false), aBool(isPrivate ?? false)],
    ...[aShort(seated), aShort(seats), roomVariableRows(variables)],
    ...[aShort(users.length - seated), aShort(0)],
  ]);
}

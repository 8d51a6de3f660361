import type { Room, RoomPlan, User } from './types';
import { aBool, anArray, anInt, aShort, aString } from './values';
import { roomVariableRows, userVariableRows } from './variables';

/*
 * What the client reads by its position.
 */

export const userRow = ({ id, name, seat, variables }: User) =>
  anArray([anInt(id), aString(name), aShort(1), aShort(seat), userVariableRows(variables)]);

export function roomRow({ id, name, users, variables, isPrivate }: Room, { group, seats }: RoomPlan) {
  const seated = users.filter(({ seat }) => seat > 0).length;
  return anArray([
    ...[anInt(id), aString(name), aString(group)],
    ...[aBool(true), aBool(false), aBool(isPrivate)],
    ...[aShort(seated), aShort(seats), roomVariableRows(variables)],
    ...[aShort(users.length - seated), aShort(0)],
  ]);
}

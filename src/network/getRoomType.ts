import { ROOM_TYPE } from '#data/VornixConfig';
import type { ServerRoom } from './protocol/events';

/** Room types that are recognised by the text before the "@" in a room's `groupId`. */
const TYPES_IN_GROUP_ID = [
  ROOM_TYPE.NOLIMIT,
  ROOM_TYPE.JOKER,
  ROOM_TYPE.MUFLIS,
  ROOM_TYPE.HUKAM,
  ROOM_TYPE.AK47,
  ROOM_TYPE.POTBLIND,
  ROOM_TYPE.CASINO_WAR,
  ROOM_TYPE.AB,
  ROOM_TYPE.TEXAS_HOLDEM,
];

export function getRoomType({ name, groupId }: ServerRoom): ROOM_TYPE {
  if (name.startsWith('Football')) return ROOM_TYPE.MATCH_FOOTBALL;
  if (name.startsWith('Cricket')) return ROOM_TYPE.MATCH_CRICKET;
  return TYPES_IN_GROUP_ID.find((type) => groupId.startsWith(`${type}@`)) ?? ROOM_TYPE.RUMMY;
}

import { LanguageData } from '#framework/util/LanguageData';
import type { TarvelUser } from '#model/TarvelUser';

const ROOM_TEXTS: readonly [part: string, text: () => string][] = [
  ['#pri', () => LanguageData.t('label_text.private_room')],
  ['#fri', () => LanguageData.t('label_text.friends_table')],
  ['#tou', () => LanguageData.t('label_text.tournament')],
  ['@@', () => 'Deluxe Table'],
  ['rummy', () => LanguageData.t('label_text.in_rummy_room')],
];
const BETTING_ROOM_TEXTS: readonly [part: string, text: string][] = [
  ['Cricket', 'In Cricket Room'],
  ['Football', 'Football Bet'],
];

/** Describes where a friend is. Returns null if the friend is offline and their location is unknown. */
export function describePresence({
  online,
  roomName,
}: Pick<TarvelUser, 'online' | 'roomName'>): string | null {
  const room = roomName ?? '';
  const bettingRoomText = BETTING_ROOM_TEXTS.find(([part]) => room.includes(part));
  if (!online) return bettingRoomText?.[1] ?? null;
  if (!room) return LanguageData.t('label_text.in_lobby');
  const roomText = ROOM_TEXTS.find(([part]) => room.includes(part));
  return roomText?.[1]() ?? bettingRoomText?.[1] ?? LanguageData.t('label_text.in_rummy_room');
}

/** Whether the friend is in a room that others can join. */
export const isJoinable = ({ online, roomName }: Pick<TarvelUser, 'online' | 'roomName'>) =>
  online && !!roomName && ![...ROOM_TEXTS, ...BETTING_ROOM_TEXTS].some(([part]) => roomName.includes(part));

/** Returns a number to sort by: friends in a room come first, then other online friends, then offline friends. */
const getPresenceOrder = ({ online, roomName }: TarvelUser) => (online ? (roomName ? 0 : 1) : 2);

export const sortByPresence = (friends: readonly TarvelUser[]) =>
  friends.toSorted((a, b) => getPresenceOrder(a) - getPresenceOrder(b));

/** The values used to rank players: coins won, hands won, and coins owned. */
export const RANKED_VALUES = [
  ({ chipsWin }: TarvelUser) => chipsWin,
  ({ handsWin }: TarvelUser) => handsWin,
  ({ nChips }: TarvelUser) => nChips,
] as const;

export const sortByRank = (users: readonly TarvelUser[], rankType: number) =>
  users.toSorted((a, b) => RANKED_VALUES[rankType]!(b) - RANKED_VALUES[rankType]!(a));

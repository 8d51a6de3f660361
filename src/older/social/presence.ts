import { LanguageData } from '#framework/util/LanguageData';
import type { TarvelUser } from '#model/TarvelUser';

const PLACES: readonly [part: string, text: () => string][] = [
  ['#pri', () => LanguageData.t('label_text.private_room')],
  ['#fri', () => LanguageData.t('label_text.friends_table')],
  ['#tou', () => LanguageData.t('label_text.tournament')],
  ['@@', () => 'Deluxe Table'],
  ['rummy', () => LanguageData.t('label_text.in_rummy_room')],
];
const BETS: readonly [part: string, text: string][] = [
  ['Cricket', 'In Cricket Room'],
  ['Football', 'Football Bet'],
];

/** Returns a text that says where a friend is, or null if that is unknown because the friend is offline. */
export function findPresence({ online, roomName }: Pick<TarvelUser, 'online' | 'roomName'>): string | null {
  const room = roomName ?? '';
  const bet = BETS.find(([part]) => room.includes(part));
  if (!online) return bet?.[1] ?? null;
  if (!room) return LanguageData.t('label_text.in_lobby');
  const place = PLACES.find(([part]) => room.includes(part));
  return place?.[1]() ?? bet?.[1] ?? LanguageData.t('label_text.in_rummy_room');
}

/** Whether the friend is in a room that others can join. */
export const isJoinable = ({ online, roomName }: Pick<TarvelUser, 'online' | 'roomName'>) =>
  online && !!roomName && ![...PLACES, ...BETS].some(([part]) => roomName.includes(part));

/** Sorts friends in a room first, then others who are online, then those who are offline. */
const rankOf = ({ online, roomName }: TarvelUser) => (online ? (roomName ? 0 : 1) : 2);

export const byPresence = (friends: readonly TarvelUser[]) =>
  friends.toSorted((a, b) => rankOf(a) - rankOf(b));

/** The values by which players are ranked: coins won, hands won, and coins owned. */
export const RANKED_BY = [
  ({ chipsWin }: TarvelUser) => chipsWin,
  ({ handsWin }: TarvelUser) => handsWin,
  ({ nChips }: TarvelUser) => nChips,
] as const;

export const byRank = (users: readonly TarvelUser[], rankType: number) =>
  users.toSorted((a, b) => RANKED_BY[rankType]!(b) - RANKED_BY[rankType]!(a));

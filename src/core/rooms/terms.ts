import { LocalStorage } from '#framework/util/LocalStorage';

const { TABLE_TERMS } = LocalStorage.keys;

/** What is played in a room. The server says it in no message. */
export interface Terms {
  gameType: number;
  roomType: number;
  roomLv: number;
  /** The part of both stakes that the winner gets. */
  rtp: number;
}

/** The page may be loaded anew during a game. */
export const keepTerms = (room: string, { gameType, roomType, roomLv, rtp }: Terms) =>
  LocalStorage.saveLocalData(TABLE_TERMS, [gameType, roomType, roomLv, rtp, room].join(' '));

/** Null when none were kept for this room. */
export function recallTerms(room: string): Terms | null {
  const kept = LocalStorage.getLocalData(TABLE_TERMS)?.split(' ') ?? [];
  if (kept.slice(4).join(' ') !== room) return null;
  const [gameType = 1, roomType = 1, roomLv = 1, rtp = 1] = kept.map(Number);
  return { gameType, roomType, roomLv, rtp };
}

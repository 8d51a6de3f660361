import { LocalStorage } from '#framework/util/LocalStorage';

const { TABLE_TERMS } = LocalStorage.keys;

/** A room's game options, which the server does not send. */
export interface GameOptions {
  gameType: number;
  roomType: number;
  roomLv: number;
  /** Fraction of the combined stakes that the winner gets. 1 means all the coins. */
  rtp: number;
}

/** Stores the options of a room because the page may be reloaded during a game. */
export const storeGameOptions = (roomName: string, { gameType, roomType, roomLv, rtp }: GameOptions) =>
  LocalStorage.saveLocalData(TABLE_TERMS, [gameType, roomType, roomLv, rtp, roomName].join(' '));

/** Returns null if no options are stored for this room. */
export function readGameOptions(roomName: string): GameOptions | null {
  const values = LocalStorage.getLocalData(TABLE_TERMS)?.split(' ') ?? [];
  if (values.slice(4).join(' ') !== roomName) return null;
  const [gameType = 1, roomType = 1, roomLv = 1, rtp = 1] = values.map(Number);
  return { gameType, roomType, roomLv, rtp };
}

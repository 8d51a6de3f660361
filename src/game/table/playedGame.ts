import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { ITarvel } from '#network/ITarvel';
import { GAME_TYPE } from '#rules/gin/variants';

/** The game at the table, and where it was begun. Offline it does not count what was last played online. */
export function playedGame() {
  if (ITarvel.isOfflineMode()) return { gameType: GAME_TYPE.KNOCK_AND_GIN, roomType: GIN_ROOM_TYPE.CLASSIC };
  const { gameType, roomType } = ITarvel.gameCore!.gameMng;
  return { gameType: gameType || GAME_TYPE.KNOCK_AND_GIN, roomType };
}

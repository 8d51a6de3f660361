import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { ITarvel } from '#network/ITarvel';
import { GAME_TYPE } from '#rules/gin/variants';

/**
 * Returns the type of the current game and of its room. `gameMng` still contains the last online game while a game
 * without a server is played, so that one has fixed types.
 */
export function playedGame() {
  if (ITarvel.isOfflineMode()) return { gameType: GAME_TYPE.KNOCK_AND_GIN, roomType: GIN_ROOM_TYPE.CLASSIC };
  const { gameType, roomType } = ITarvel.gameCore!.gameMng;
  return { gameType: gameType || GAME_TYPE.KNOCK_AND_GIN, roomType };
}

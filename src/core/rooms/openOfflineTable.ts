import { UIInfo } from '#data/UIInfo';
import { GIN_ROOM_TYPE, type RUMMY_MODE } from '#data/VornixConfig';
import { upperLayers } from '#framework/upperLayers';
import { RummyRoler } from '#model/RummyRoler';
import { ITarvel } from '#network/ITarvel';
import { GAME_TYPE } from '#rules/gin/variants';
import type { GameCore } from '../GameCore';

/** Opens the table for a game without a server: training against the computer, or the tutorial. */
export function openOfflineTable(
  { uiMng, gameMng }: GameCore,
  mode: (typeof RUMMY_MODE)[keyof typeof RUMMY_MODE],
) {
  // Reset the options. After a tournament game, leaving this table would otherwise lead back to the tournament.
  const gameType = GAME_TYPE.KNOCK_AND_GIN;
  gameMng.setGameOptions({ gameType, roomType: GIN_ROOM_TYPE.CLASSIC, roomLv: 1, rtp: 1 });
  ITarvel.rummyMode = mode;
  ITarvel.getCurPlayer()?.setRummyRole(new RummyRoler({ name: 'Trainer', playerId: 1, variables: {} }));
  const room = new upperLayers.RummyRoom();
  ITarvel.lastRoom = room;
  ITarvel.room = room;
  uiMng.openUI(UIInfo.GIN_RUMMY_SCENE);
}

import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { RUMMY_MODE } from '#data/VornixConfig';
import { above } from '#framework/above';
import { RummyRoler } from '#model/RummyRoler';
import { ITarvel } from '#network/ITarvel';

/** Against the computer, under the player's own name. */
export function startTraining({ uiMng }: GameCore) {
  ITarvel.rummyMode = RUMMY_MODE.VS_COMPUTER;
  ITarvel.getCurPlayer()?.setRummyRole(new RummyRoler({ name: 'Trainer', playerId: 1, variables: {} }));
  ITarvel.room = ITarvel.lastRoom = new above.RummyRoom();
  uiMng.openUI(UIInfo.GIN_RUMMY_SCENE);
}

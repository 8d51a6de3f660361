import { scheduleOnce, unschedule } from '#engine/schedule';
import { PLAYER } from '#game/offline/OfflinePorts';
import { RezUrideTrainingController } from '#game/offline/RezUrideTrainingController';
import { ITarvel } from '#network/ITarvel';
import { trainingMoves } from './moves';
import type { TableView } from './TableView';

/** Seats the computer at the table, and lets the player's moves go to the game against it. */
export function startTraining(view: TableView) {
  const { table, gameCore: hub } = view;
  if (!table.getUserWithPlayerID(2)) table.onAddAI();
  table.trainingController?.onDestroy();
  table.trainingController = new RezUrideTrainingController({
    hub,
    player: table.getUserWithPlayerID(PLAYER)!,
    feed: ITarvel,
    clock: { scheduleOnce, unschedule },
    random: Math.random,
    table: {
      getDeclareObj: () => view.centerSeat.hand.getDeclareObj(),
      getUserWithPlayerID: (playerId) => table.getUserWithPlayerID(playerId),
      refreshPlayerPointLabel: () => view.refreshPlayerPointLabel(),
      stopDealCardEffect: () => view.stopDealCardEffect(),
    },
  });
  return trainingMoves(table.trainingController);
}

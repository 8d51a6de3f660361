import { changeCardIndexToClient } from '#data/cards';
import { RUMMY_ROOM_STATE, UI_RUMMYTABLE_STATE, USER_RUMMYSTATE } from '#data/VornixConfig';
import type { Answer, Heard } from '#network/protocol/types';
import type { RezUrideTableController, TableHandlers } from './RezUrideTableController';
import { giveTurn } from './rounds';
import { layOpen } from './turns';

const { WAIT_FOR_PASS, WAIT_FOR_DRAW, WAIT_FOR_DISCARD, WAIT_FOR_WINNER_DECLARE, WAIT_FOR_OTHER_DECLARE } =
  RUMMY_ROOM_STATE;
const { WIN, FACKWIN, DROPEDFIRST, DROPED } = USER_RUMMYSTATE;

/** Builds the whole table from what the server says it is. */
export const resync = (controller: RezUrideTableController): TableHandlers => ({
  rummyjis: (data: Heard<'rummyjis'>) => {
    controller.showLoading(false);
    if (data.cmd) return;
    const { centerSeat, seating, piles, table } = controller;
    for (const user of table.getUserList())
      seating.getSeatWithPlayerId(user.rummyrole?.playerId ?? 0)?.onUserSitDown(user);
    controller.setUpCard(changeCardIndexToClient(data.upcardCard));
    if (!data.isStart || data.roundId !== controller.roundId) {
      controller.afterUserShowIntegral();
      controller.roundId = data.roundId ?? -1;
      controller.hideCountDown();
    }
    centerSeat.onRoundJIS(data);
    controller.inDealCardEffect = false;
    if (!data.isStart) return piles.hide();
    piles.settle(table.topDiscard, table.leftCards);
    controller.tracker.show();
    restorePhase(controller, data);
    restoreDrops(controller, data);
  },
});

function restorePhase(controller: RezUrideTableController, data: Answer<'rummyjis'>) {
  const playerId = data.nextId ?? 0;
  switch (data.status) {
    case WAIT_FOR_PASS:
    case WAIT_FOR_DRAW:
    case WAIT_FOR_DISCARD:
      giveTurn(controller, playerId, {});
      break;
    case WAIT_FOR_WINNER_DECLARE:
      controller.state = UI_RUMMYTABLE_STATE.TOWIN;
      controller.hideCountDown();
      controller.seating.getSeatWithPlayerId(playerId)?.onUserTowin();
      break;
    case WAIT_FOR_OTHER_DECLARE: {
      const knocker = Object.values(data.players).find(({ status }) => status === WIN || status === FACKWIN);
      if (knocker) layOpen(controller, { playerId: knocker.playerId, result: knocker.status === WIN });
    }
  }
}

function restoreDrops(controller: RezUrideTableController, { players }: Answer<'rummyjis'>) {
  for (const { playerId, status } of Object.values(players))
    if (status === DROPEDFIRST || status === DROPED)
      controller.seating.getSeatWithPlayerId(playerId)?.onUserDrop(status === DROPEDFIRST ? 20 : 40);
}

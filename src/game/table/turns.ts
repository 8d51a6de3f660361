import { UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import { GameUtils } from '#framework/util/GameUtils';
import { LanguageData } from '#framework/util/LanguageData';
import { ITarvel } from '#network/ITarvel';
import type { Answer, Heard, Stamps } from '#network/protocol/types';
import type { RezUrideTableController, TableHandlers } from './RezUrideTableController';
import type { Declared } from './Seat';

const { DROP, DRAW, DISCARD, TOWIN, DECALARE } = UI_RUMMYTABLE_STATE;
const DECLARE_SECONDS = 20;

/** Both hands are laid open, the knocker's first. The player's own goes out without his doing. */
export function layOpen(controller: RezUrideTableController, data: Declared) {
  const { centerSeat, seating, piles, tracker, table } = controller;
  controller.state = TOWIN;
  controller.hideCountDown();
  table.actionRemainTime = DECLARE_SECONDS;
  if (data.result) {
    piles.disable();
    tracker.hide();
  }
  for (const seat of seating.seats)
    if (seat.playerId === data.playerId && seat.trUser) seat.onUserDeclarewin(data);
    else seat.onOtherDeclarewin(data);
  if (data.playerId !== centerSeat.playerId) controller.moves.declare(centerSeat.hand, false);
  if (!data.result) controller.leaveRound(data.playerId);
}

/** What both do in their turns. */
export const turns = (controller: RezUrideTableController): TableHandlers => ({
  rummydraw: (data: Heard<'rummydraw'>) => {
    controller.showLoading(false);
    // The server has drawn for the player while his own wish was on its way.
    if (!data.cmd && data.overtime && controller.sentDraw) ITarvel.sendMsg('norummydraw');
    controller.sentDraw = false;
    if (data.cmd) return controller.moves.requestTable();
    if (!controller.isCurrent(data)) return;
    controller.state = DRAW;
    controller.piles.leftover = controller.table.leftCards;
    // The card leaves the pile when it starts to fly, not before.
    controller.seating.getSeatWithPlayerId(data.playerId)?.onUserDraw(data);
    if (!data.style) controller.takeBackDiscard();
  },

  rummydiscard: (data: Heard<'rummydiscard'>) => {
    controller.showLoading(false);
    if (data.cmd) return controller.moves.requestTable();
    if (!controller.isCurrent(data)) return;
    controller.state = DISCARD;
    controller.seating.getSeatWithPlayerId(data.playerId)?.onUserDiscard(data);
  },

  rummytowin: (data: Heard<'rummytowin'>) => {
    controller.showLoading(false);
    if (data.cmd) return controller.centerSeat.onUserTowin(data);
    if (!controller.isCurrent(data)) return;
    controller.state = TOWIN;
    controller.hideCountDown();
    controller.seating.getSeatWithPlayerId(data.playerId)?.onUserTowin(data);
  },

  rummydeclarewin: (data: Heard<'rummydeclarewin'>) => {
    controller.showLoading(false);
    if (!data.cmd && controller.isCurrent(data)) layOpen(controller, data);
  },

  rummydeclare: (data: Heard<'rummydeclare'>) => {
    controller.showLoading(false);
    if (data.cmd || !controller.isCurrent(data)) return;
    controller.state = DECALARE;
    controller.seating.getSeatWithPlayerId(data.playerId)?.onUserDeclare(data);
    if (data.result === false) controller.leaveRound(data.playerId);
  },

  rummydeclaretemp: (data: Heard<'rummydeclaretemp'>) => {
    if (!data.cmd) controller.centerSeat.rummyCardBar.onUserDeclareTemp(data);
  },

  rummydrop: (data: Answer<'rummydrop'> & Stamps) => {
    if (!controller.isCurrent(data)) return;
    controller.state = DROP;
    const seat = controller.seating.getSeatWithPlayerId(data.playerId);
    if (seat) {
      seat.onUserDrop(data.num ?? 0);
      const name = GameUtils.formatName(seat.getDisplayName());
      controller.hintBar.addHint(LanguageData.t('label_text.player_drop', { name }), 3);
    }
    controller.leaveRound(data.playerId);
  },
});

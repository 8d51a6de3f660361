import { changeCardIndexToClient } from '#data/cards';
import { UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import { loop } from '#engine/loop';
import { LanguageData } from '#framework/util/LanguageData';
import { ITarvel } from '#network/ITarvel';
import type { Answer, Stamps } from '#network/protocol/types';
import type { RezUrideTableController, TableHandlers } from './RezUrideTableController';
import type { Turn } from './Seat';

const { READY, START, DEAL, RUNNING, FINISH } = UI_RUMMYTABLE_STATE;

/** The room's word for the first turns. */
enum PASS_PHASE {
  RUNS = 0,
  HAS_JUST_ENDED = 1,
}

/** Online the room says it, offline the message does. */
function readTurn(data: Partial<Turn>): Turn {
  const phase = ITarvel.getCurSFSRoom()?.variables.ps?.value;
  if (phase === undefined) return { canPass: data.canPass ?? false, onlyStock: data.onlyStock ?? false };
  return { canPass: phase === PASS_PHASE.RUNS, onlyStock: phase === PASS_PHASE.HAS_JUST_ENDED };
}

/** Gives the turn to a player; none is left when everybody lays his cards open. */
export function giveTurn(controller: RezUrideTableController, playerId: number, data: Partial<Turn>) {
  if (playerId <= 0) return;
  controller.stopDealCardEffect();
  controller.state = RUNNING;
  const turn = readTurn(data);
  for (const seat of controller.seating.seats)
    if (seat.playerId !== playerId || !seat.trUser) seat.onUserSilent();
  controller.seating.getSeatWithPlayerId(playerId)?.onUserActive(turn);
}

/** A hand from the countdown to its end. */
export const rounds = (controller: RezUrideTableController): TableHandlers => ({
  rummystarttime: ({ i, startTime = loop.now() }: Answer<'rummystarttime'> & { startTime?: number }) => {
    const { hintBar, seating, piles, tracker } = controller;
    controller.state = READY;
    controller.showLoading(false);
    hintBar.clearHint();
    piles.hide();
    tracker.hide();
    controller.hideCountDown();
    for (const seat of seating.seats) seat.onRoundReady();
    const seconds = (i ?? 0) - Math.floor((loop.now() - startTime) / 1000);
    for (let gone = 0; gone < seconds; gone++) {
      const text = LanguageData.t('label_text.game_starting', { time: seconds - gone });
      hintBar.addHint(text, 1, loop.now() + gone * 1000);
    }
  },

  rummystart: (data: Answer<'rummystart'>) => {
    const { hintBar, seating, piles, centerSeat } = controller;
    const upCard = changeCardIndexToClient(data.commonCard);
    hintBar.clearHint();
    controller.showLoading(false);
    controller.state = START;
    controller.roundId = data.roundId;
    controller.playersId = Object.values(data.playersId);
    controller.setUpCard(upCard);
    controller.inDealCardEffect = true;
    piles.layOutDeck();
    controller.table.discardList = [upCard];
    controller.onDealt = () =>
      piles.deal(upCard, data.leftover, () => {
        controller.inDealCardEffect = false;
        controller.tracker.show();
      });
    if (!controller.playersId.includes(centerSeat.playerId)) return controller.stopDealCardEffect();
    for (const seat of seating.seats) seat.onRoundStart(data);
    controller.state = DEAL;
  },

  rummynext: (data: Answer<'rummynext'> & Stamps & Partial<Turn>) => {
    controller.showLoading(false);
    if (controller.isCurrent(data)) giveTurn(controller, data.next_id, data);
  },

  ginpass: ({ is }: Answer<'ginpass'>) => {
    const [playerId, isTimeout] = Object.values(is);
    controller.seating.getSeatWithPlayerId(playerId ?? 0)?.onUserPass(isTimeout === 1);
  },

  rummyfinish: (data: Answer<'rummyfinish'> & Stamps & { isDraw?: boolean }) => {
    controller.showLoading(false);
    if (!controller.isCurrent(data)) return;
    controller.state = FINISH;
    if (data.isDraw) controller.hideCountDown();
  },
});

import type { GameCore } from '#core/GameCore';
import { changeCardIndexToServer, type ClientCardId } from '#data/cards';
import type { Hand } from '#game/hand/Hand';
import type { RezUrideTrainingController } from '#game/offline/RezUrideTrainingController';
import { ITarvel } from '#network/ITarvel';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';
import type { C2S_Rummy_Declare } from '#network/protocol/generated/requests';

/** What the player does at the table, whoever answers: the server, or the game against the computer. */
export interface Moves {
  draw(fromStock: boolean): void;
  pass(hand: Hand): void;
  discard(card: ClientCardId, hand: Hand): void;
  /** Knocks or goes gin with that discard. */
  knock(card: ClientCardId, hand: Hand): void;
  /** Lays the cards open after his rival's knock. */
  declare(hand: Hand): void;
  /** Tells how the player groups his cards, should he not be there when it matters. */
  report(declaration: C2S_Rummy_Declare): void;
  /** Asks how the whole table stands. */
  requestTable(): void;
}

/** Nobody else has to know the player's groups, and nothing gets lost on the way. */
export const trainingMoves = (game: RezUrideTrainingController): Moves => ({
  draw: (fromStock) => game.trainingUserDraw(fromStock),
  pass: () => game.trainingUserPass(),
  discard: (card) => game.trainingUserDiscard(card),
  knock: (card) => game.trainingUserToWin(card),
  declare: (hand) => game.trainingUserDeclare(hand.getDeclareObj()),
  report() {},
  requestTable() {},
});

/** What the table does while a request is on its way. */
interface Waiting {
  showLoading(isShown: boolean): void;
  /** A draw was asked for and is not answered yet. */
  sentDraw: boolean;
}

export function serverMoves(table: Waiting, { dataAnalysisMng }: GameCore): Moves {
  const count = (event: DataAnalysisKey) => dataAnalysisMng.sendGameData(event);
  return {
    draw(fromStock) {
      table.sentDraw = true;
      ITarvel.sendMsg('rummydraw', { i: fromStock });
      table.showLoading(true);
      count(fromStock ? 'GrabCard_StockPile' : 'GrabCard_DiscardPile');
    },
    pass(hand) {
      ITarvel.sendMsg('ginpass', hand.getDeclareTempObj());
      table.showLoading(true);
      count('Pass_Game');
    },
    discard(card, hand) {
      ITarvel.sendMsg('rummydiscard', {
        card: changeCardIndexToServer(card),
        groups: hand.getDeclareTempObj(card),
      });
      count('DiscardCard_Game');
    },
    knock(card, hand) {
      count(hand.getPointsWithout(card) === 0 ? 'Gin_Game' : 'Knock_Game');
      ITarvel.sendMsg('rummytowin', hand.getTowinObj(card));
      table.showLoading(true);
    },
    declare(hand) {
      const { group, result } = hand.getDeclareObj();
      ITarvel.sendMsg('rummydeclare', { group, result });
    },
    report: (declaration) => ITarvel.sendMsg('rummydeclaretemp', declaration),
    requestTable: () => ITarvel.sendMsg('rummyjis'),
  };
}

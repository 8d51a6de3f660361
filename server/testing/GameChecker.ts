import { deepEqual, equal } from 'node:assert/strict';
import { changeCardIndexToClient, type ClientCardId, type WireCardId } from '#data/cards';
import { scoreRound } from '#rules/gin/scoreRound';
import { getMultiplier } from '#rules/gin/variants';
import type { Answer } from '#network/protocol/types';
import type { AutoPlayer } from '../computerPlayers/AutoPlayer';
import type { ServerMessage } from '../messages';

const CARD_FIELDS = ['card', 'cards', 'commonCard', 'topdiscard', 'is'];

/** Finds all cards in a message, however deeply they are nested. */
function findCards(data: unknown, isCardField = false): WireCardId[] {
  if (typeof data === 'number') return isCardField ? [data] : [];
  if (typeof data !== 'object' || data === null) return [];
  return Object.entries(data).flatMap(([key, value]) =>
    findCards(value, (isCardField && !Number.isNaN(Number(key))) || CARD_FIELDS.includes(key)),
  );
}

/**
 * Checks a game from both players' point of view: no card is missing or duplicated, hidden cards are not revealed, and
 * all scores are correct. Throws an assertion error otherwise.
 */
export class GameChecker {
  readonly scores = [0, 0];
  /** The cards of the current hand that each player has seen: the upcard and everything on the discard pile so far. */
  readonly #seenCards = [0, 1].map(() => ({
    upCard: null as ClientCardId | null,
    pile: new Set<WireCardId>(),
  }));

  constructor(private readonly players: readonly AutoPlayer[]) {}

  /** Checks the state of the table as sent to each player, and the messages they have received since the last check. */
  checkTable(states: readonly Answer<'rummyjis'>[], newMessages: readonly (readonly ServerMessage[])[]) {
    const hands = states.map(({ cards }) => Object.values(cards));
    if (states[0]?.isStart) {
      const discardPile = Object.values(states[0].commonCard);
      for (const seenCards of this.#seenCards) discardPile.forEach((card) => seenCards.pile.add(card));
      const visibleCards = new Set([...hands.flat(), ...discardPile]);
      equal(visibleCards.size + states[0].leftover!, 52);
      equal(hands.flat().length + discardPile.length, visibleCards.size);
    }
    this.players.forEach((player, playerIndex) => {
      for (const message of newMessages[playerIndex]!)
        this.#checkMessage(message, player, playerIndex, hands[playerIndex] ?? []);
    });
  }

  #checkMessage(
    { command, data }: ServerMessage,
    { seatAccess }: AutoPlayer,
    playerIndex: number,
    hand: readonly WireCardId[],
  ) {
    const seenCards = this.#seenCards[playerIndex]!;
    if (command === 'rummystart') {
      seenCards.pile = new Set([data.commonCard]);
      seenCards.upCard = changeCardIndexToClient(data.commonCard);
    }
    // The last discard of a hand may never appear in a checked state, so it is taken from the message.
    if (command === 'rummydiscard') seenCards.pile.add(data.card);
    if (command === 'rummyshowintegral') {
      const multiplier = getMultiplier(seatAccess.gameType, seenCards.upCard);
      const { scores: won } = scoreRound(data, { playerId: seatAccess.seat, multiplier });
      const ownResult = Object.values(data.results).find(({ playerId }) => playerId === seatAccess.seat)!;
      this.scores[playerIndex] = this.scores[playerIndex]! + won[0];
      equal(ownResult.finalscore, this.scores[playerIndex]);
    } else if (command !== 'ginpass') {
      const hidden = findCards(data).filter((card) => !seenCards.pile.has(card) && !hand.includes(card));
      deepEqual([command, hidden], [command, []]);
    }
  }
}

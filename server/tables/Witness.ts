import { expect } from 'vitest';
import type { WireCardId } from '#data/cards';
import { scoreRound } from '#game/result/scoreRound';
import { getMultiplier } from '#game/table/variants';
import type { Answer } from '#network/protocol/types';
import type { Heard, TestPlayer } from './TestPlayer';

const CARD_FIELDS = ['card', 'cards', 'commonCard', 'topdiscard', 'is'];

/** Every card that a message names. */
function cardsIn(data: unknown, isCard = false): WireCardId[] {
  if (typeof data === 'number') return isCard ? [data] : [];
  if (typeof data !== 'object' || data === null) return [];
  return Object.entries(data).flatMap(([key, value]) =>
    cardsIn(value, (isCard && !Number.isNaN(Number(key))) || CARD_FIELDS.includes(key)),
  );
}

/** Sits behind both players of a game: no card is lost or twice there, nobody hears of a hidden one, all scores are right. */
export class Witness {
  readonly scores = [0, 0];
  /** All cards that have lain on the pile in this hand. */
  #open = new Set<WireCardId>();

  constructor(private readonly players: readonly TestPlayer[]) {}

  /** Looks at the table as both may see it, and at what they have heard since the last time. */
  check(states: readonly Answer<'rummyjis'>[], heard: readonly (readonly Heard[])[]) {
    const hands = states.map(({ cards }) => Object.values(cards));
    if (states[0]?.isStart) {
      const pile = Object.values(states[0].commonCard);
      pile.forEach((card) => this.#open.add(card));
      const known = new Set([...hands.flat(), ...pile]);
      expect(known.size + states[0].leftover!).toBe(52);
      expect(hands.flat().length + pile.length).toBe(known.size);
    }
    this.players.forEach((player, i) => {
      for (const message of heard[i]!) this.#judge(message, player, i, hands[i] ?? []);
    });
  }

  #judge({ command, data }: Heard, { chair, upCard }: TestPlayer, i: number, hand: readonly WireCardId[]) {
    if (command === 'rummystart') this.#open = new Set([data.commonCard]);
    // The last one of a hand may be gone before anybody looks.
    if (command === 'rummydiscard') this.#open.add(data.card);
    if (command === 'rummyshowintegral') {
      const multiplier = getMultiplier(chair.gameType, upCard);
      const { scores: won } = scoreRound(data, { playerId: chair.seat, multiplier });
      const own = Object.values(data.results).find(({ playerId }) => playerId === chair.seat)!;
      this.scores[i] = this.scores[i]! + won[0];
      expect(own.finalscore).toBe(this.scores[i]);
    } else if (command !== 'ginpass') {
      const hidden = cardsIn(data).filter((card) => !this.#open.has(card) && !hand.includes(card));
      expect([command, hidden]).toEqual([command, []]);
    }
  }
}

import { expect, it } from 'vitest';
import { changeCardIndexToClient, type WireCardId } from '#data/cards';
import { createRandom } from '#game/hand/testCards';
import { scoreRound } from '#game/result/scoreRound';
import { GAME_TYPE, getMultiplier } from '#game/table/variants';
import { CardUtils } from '#framework/util/CardUtils';
import type { Answer } from '#network/protocol/types';
import { TestTables } from './TestTables';

const CARD_FIELDS = ['card', 'cards', 'commonCard', 'topdiscard', 'is'];

/** Every card that a message names. */
function cardsIn(data: unknown, isCard = false): WireCardId[] {
  if (typeof data === 'number') return isCard ? [data] : [];
  if (typeof data !== 'object' || data === null) return [];
  return Object.entries(data).flatMap(([key, value]) =>
    cardsIn(value, (isCard && !Number.isNaN(Number(key))) || CARD_FIELDS.includes(key)),
  );
}

/** Plays one game by chance and looks at the table after every step. */
function playGame(gameType: number, seed: number) {
  const random = createRandom(seed);
  const deck = () =>
    CardUtils.shuffleArray(
      Array.from({ length: 52 }, (_, card) => changeCardIndexToClient(card as WireCardId)),
      random,
    );
  const tables = new TestTables(gameType, 60, { deck });
  const { users } = tables;
  const players = users.map((user) => tables.seat(user, random));
  const scores = [0, 0];
  /** All cards that have lain on the pile in this hand. */
  let open = new Set<WireCardId>();

  const look = (user: (typeof users)[number]) => {
    tables.ask(user, 'rummyjis');
    return user.heard.pop()!.data as Answer<'rummyjis'>;
  };
  function check() {
    const states = users.map(look);
    const hands = states.map(({ cards }) => Object.values(cards));
    if (states[0]!.isStart) {
      const pile = Object.values(states[0]!.commonCard);
      pile.forEach((card) => open.add(card));
      const known = new Set([...hands.flat(), ...pile]);
      expect(known.size + states[0]!.leftover!).toBe(52);
      expect(hands.flat().length + pile.length).toBe(known.size);
    }
    users.forEach((user, i) => {
      for (const { command, data } of user.heard.splice(0)) {
        if (command === 'rummystart') open = new Set([data.commonCard]);
        if (command === 'rummyshowintegral') {
          const upCard = players[i]!.upCard;
          const multiplier = getMultiplier(gameType, upCard);
          const { scores: won } = scoreRound(data, { playerId: user.seat, multiplier });
          const own = Object.values(data.results).find(({ playerId }) => playerId === user.seat)!;
          scores[i] = scores[i]! + won[0];
          expect(own.finalscore).toBe(scores[i]);
        } else if (command !== 'ginpass') {
          const hidden = cardsIn(data).filter((card) => !open.has(card) && !hands[i]!.includes(card));
          expect([command, hidden]).toEqual([command, []]);
        }
      }
    });
  }

  tables.readyBoth();
  while (tables.room.users.length === 2 && tables.isPlaying) {
    check();
    if (!players.map((player) => player.act()).some(Boolean)) tables.step();
  }
  check();
  return { scores, coins: [...tables.coins.values()] };
}

it.each(Object.entries(GAME_TYPE))('plays whole games of %s', (_, gameType) => {
  const games = Array.from({ length: 5 }, (_, seed) => playGame(gameType, seed + 1));
  for (const { scores, coins } of games) {
    expect(Math.max(...scores)).toBeGreaterThanOrEqual(60);
    expect(coins.toSorted()).toEqual([0, 900]);
  }
});

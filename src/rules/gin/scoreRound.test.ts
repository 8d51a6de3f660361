import { expect, it } from 'vitest';
import { changeCardsToServer, type ClientCardId } from '#data/cards';
import { type RoundResult, scoreRound } from './scoreRound';

const KING_OF_SPADES = 51 as ClientCardId;

const result = (playerId: number, num: number, more: Partial<RoundResult> = {}) => ({
  playerId,
  // Both players have the same user id here. This can happen in a game against the computer.
  userId: 2,
  num,
  group: { 1: { style: 3, cards: { 1: 0 } } },
  finalscore: null,
  undercut: null,
  gin: null,
  layoffs: {},
  ...more,
});
const layoffs = { 1: { playerId: 1, groupIdx: 1, cards: changeCardsToServer({ 1: KING_OF_SPADES }) } };

it.each([
  ['a knock', result(1, 12), result(2, 4), 2, 1, [0, 8]],
  ['a gin', result(1, 0, { gin: 25 }), result(2, 30), 1, 1, [55, 0]],
  ['an undercut', result(1, 10), result(2, 10, { undercut: 25 }), 1, 1, [0, 25]],
  ['cards laid off', result(1, 5), result(2, 30, { layoffs }), 1, 1, [15, 0]],
  ['cards laid off in a double hand', result(1, 10), result(2, 60, { layoffs }), 1, 2, [30, 0]],
  ['equal hands', result(1, 10), result(2, 10), 1, 1, [0, 0]],
  ['no knock', result(1, 10), result(2, 40), 0, 1, [0, 0]],
])('calculates the points for %s', (_, mine, his, knockId, multiplier, scores) => {
  const record = { results: { 1: his, 2: mine }, knockId };
  const round = scoreRound(record, { playerId: 1, multiplier });
  expect(round).toMatchObject({
    results: {
      1: { num: his.num, roundscore: scores[1] },
      2: { num: mine.num, roundscore: scores[0] },
    },
    scores,
    playerLeave: false,
  });
});

it.each([
  ['a player has left', { 1: result(1, 10), 2: result(2, 0, { group: {} }) }],
  ['the hand was given up', {}],
])('reports that there are no cards to show if %s', (_, results) => {
  expect(scoreRound({ results, knockId: 0 }, { playerId: 1, multiplier: 1 }).playerLeave).toBe(true);
});

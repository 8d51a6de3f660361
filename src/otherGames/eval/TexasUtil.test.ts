import { beforeEach, describe, expect, it, vi } from 'vitest';
import { changeCardsToServer } from '#data/cards';
import { parse } from '#testing/testCards';
import { compareCard, getLevel, initData, maxCardLevel, findCategory } from './TexasUtil';

const cards = (text: string) => changeCardsToServer(parse(text));

beforeEach(
  () =>
    void vi
      .spyOn(console, 'info')
      .mockClear()
      .mockImplementation(() => {}),
);

describe('maxCardLevel', () => {
  it.each([
    ['10H JH QH KH AH', 10, 1],
    ['9H 10H JH QH KH', 9, 2],
    ['AC 2C 3C 4C 5C', 9, 10],
    ['AD AC AH AS KD', 8, 11 + 2 / 13],
    ['2D 2C 2H 2S AD', 8, 23 + 1 / 13],
    ['AD AC AH KS KD', 7, 24 + 2 / 13],
    ['2D 2C 2H AS AD', 7, 36 + 1 / 13],
    ['AH KH QH JH 9H', 6, 37 + 1 / 9],
    ['7D 5D 4D 3D 2D', 6, 45],
    ['10D JC QH KS AH', 5, 45 + 1 / 11],
    ['AD 2C 3H 4S 5H', 5, 45 + 10 / 11],
    ['AD AC AH KS 7H', 4, 46],
    ['2D 2C 2H 4S 3H', 4, 188],
    ['AD AC KH KS 7H', 3, 189],
    ['3D 3C 2H 2S 7H', 3, 266],
    ['AD AC KH 7S 3H', 2, 267],
    ['2D 2C 5H 4S 3H', 2, 396],
    ['AD KC 7H 4S 3H', 1, 397],
    ['AD 6C 4H 3S 2H', 1, 404],
    ['7D 5C 4H 3S 2H', 1, 439],
    // A straight can't wrap around from the king through the ace to the deuce.
    ['QD KC AH 2S 3H', 1, 397],
  ])('rates the poker hand %s as level %i', (hand, level, id) => {
    expect(maxCardLevel(cards(hand))).toBe(level);
    expect(findCategory(initData(cards(hand)))!.getID(initData(cards(hand)))[0]).toBeCloseTo(id, 9);
  });

  it('returns 0 for an empty hand', () => {
    expect(maxCardLevel([])).toBe(0);
  });
});

it.each([
  // The stronger hand, then the weaker one
  ['2D 2C 2H 4S 3H', 'AD AC KH KS 7H'],
  ['2D 3C 4H 5S 6H', 'AD 2C 3H 4S 5H'],
  ['AD AC AH 2S 2H', 'KD KC KH AS AC'],
  ['AD AC AH KS KH', 'AD AC AH QS QH'],
  ['AD AC 3H 3S KH', 'AH AS 3D 3C QH'],
  ['AD AC 9H 4S 3H', 'AH AS 9D 4C 2H'],
  ['KH JH 9H 4H 3H AD AS', 'KH JH 9H 4H 2H AD AS'],
])('the poker hand %s beats %s', (stronger, weaker) => {
  expect(compareCard(cards(stronger), cards(weaker))).toBe(true);
  expect(compareCard(cards(weaker), cards(stronger))).toBe(false);
});

it('compareCard treats hands as equal if only cards outside the best five differ', () => {
  const [a, b] = [cards('AD AC KH KS QH 3D 2D'), cards('AD AC KH KS QD 5D 4H')];
  expect([compareCard(a, b), compareCard(b, a)]).toEqual([false, false]);
});

describe('getLevel', () => {
  it.each([
    ['AD AC', '', 10],
    ['10D 10C', '', 9],
    ['2D 2C', '', 7],
    ['AD KC', '', 7],
    ['7D 2C', '', 1],
    ['3D 2C', '', 1],
    ['AD AC', 'KD 7C 2H', 5],
    // The board is a straight. The player makes the best possible straight, has only the board, or makes another
    // straight.
    ['JH QD', '6D 7C 8H 9S 10H', 10],
    ['2H 2D', '6D 7C 8H 9S 10H', 2],
    ['JH 2D', '6D 7C 8H 9S 10H', 5],
    // The board is a royal flush, so all players have the best possible hand.
    ['2H 2D', '10H JH QH KH AH', 10],
  ])('rates the strength of the hand %s with the given community cards', (hand, board, level) => {
    expect(getLevel(cards(`${hand} ${board}`), cards(board))).toBe(level);
  });

  it('compares the hand with the weakest and the strongest hand that the community cards allow', () => {
    getLevel(cards('AD AC KD 7C 2H'), cards('KD 7C 2H'));
    const lines = vi.mocked(console.info).mock.calls.map(([, line]) => String(line));
    const ids = lines.map((line) => Number(/ID: ([\d.]+)/.exec(line)![1]));
    expect(ids).toEqual([267, 410, 63]);
  });
});

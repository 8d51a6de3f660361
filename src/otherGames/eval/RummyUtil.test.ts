import { describe, expect, it } from 'vitest';
import { changeCardsToClient, changeCardsToServer, type WireCardId } from '#data/cards';
import { createRandom, parse, write } from '#testing/testCards';
import { getSolutionValue, type RummyGroup, sortCard } from './RummyUtil';

const JOKER = 52;

/** Converts card names such as "AD" (ace of diamonds) to the server's card ids. "*" is a printed joker. */
const read = (text: string) =>
  text.split(' ').map((name) => (name === '*' ? JOKER : changeCardsToServer(parse(name))[0]!));
const nameOf = (card: WireCardId) => (card === JOKER ? '*' : write(changeCardsToClient([card])));
const groupsOf = (groups: readonly RummyGroup[]) =>
  groups.map(({ begin, end, card }) =>
    card
      .slice(begin, end + 1)
      .map(nameOf)
      .join(' '),
  );

const deadwood = (groups: readonly RummyGroup[]) =>
  groups.filter(({ style }) => style === 4).flatMap(({ begin, end, card }) => card.slice(begin, end + 1));
const pointsOf = (groups: readonly RummyGroup[]) =>
  getSolutionValue(deadwood(groups).map((card) => card + 4));

describe('sortCard', () => {
  it.each([
    ['AD 2D 3D 5C 6C 7C 9H 9S 9D KH KS 4S 8H', 13, ['AD 2D 3D', '5C 6C 7C', 'KH KS 8H', '9D 9H 9S', '4S'], 4],
    // A wild nine replaces a missing card of the second run.
    ['QD KD AD 5C 6C 8C 9H 9S 9D 2H 3S 4S 8H', 9, null, 2],
    // Without a run, no group counts: all cards add their points, even the wild five.
    ['2D 5C 9H JD KS 3S 7H', 5, ['3S KS', '7H 9H', '2D JD', '5C'], 46],
    // Aces are wild. The first run keeps its own ace, and the ace of diamonds replaces a card of the second run.
    ['AS 2S 3S 5C 6C AD 9H 9S 9D KH KD KC 8H', 14, ['AS 2S 3S', 'AD 5C 6C', '9D 9H 9S', 'KD KC KH', '8H'], 8],
    ['QD KD AD 2D 4C 9S', 5, ['QD KD AD', '9S 4C 2D'], 15],
    ['KD AD 2D', 5, null, 22],
  ])('arranges the hand %s with as few leftover points as possible', (hand, wild, groups, points) => {
    const sorted = sortCard(read(hand), wild);
    if (groups) expect(groupsOf(sorted)).toEqual(groups);
    expect(pointsOf(sorted)).toBe(points);
  });
});

it('sortCard labels the two required runs as "1st life" and "2nd life"', () => {
  const sorted = sortCard(read('AD 2D 3D 5C 6C * 9H KS'), 10);
  expect(sorted.map(({ text }) => text)).toEqual(['1st life', '2nd life', '']);
  expect(sorted.map(({ gcolor }) => gcolor)).toEqual([1, 1, 3]);
});

it('sortCard returns each card of a random hand exactly once', () => {
  const random = createRandom(7);
  // Two decks, each with 52 cards and a joker.
  const deck = Array.from({ length: 106 }, (_, index): WireCardId => Math.min(index % 53, JOKER));
  for (let game = 0; game < 60; game++) {
    const rest = [...deck];
    const hand = Array.from({ length: 10 }, () => rest.splice(Math.floor(random() * rest.length), 1)[0]!);
    const sorted = sortCard(hand, 2 + (game % 13));
    expect(groupsOf(sorted).join(' ').split(' ').sort()).toEqual(hand.map(nameOf).sort());
    expect(sorted[0]!.card).toHaveLength(10);
  }
});

it('sortCard returns no groups for an empty hand', () => expect(sortCard([], 5)).toEqual([]));

import { expect, it } from 'vitest';
import { Shelves } from './textSheets';

const SIDE = 128;

/** Takes until there is no room. */
function fill(shelves: Shelves, width: number, height: number) {
  const places = [];
  for (let place = shelves.take(width, height); place; place = shelves.take(width, height))
    places.push(place);
  return places;
}

it('gives each text a place of its own, until there is no room', () => {
  const shelves = new Shelves(SIDE);
  const places = [...fill(shelves, 48, 96), ...fill(shelves, 32, 32)];
  const corners = places.map(({ x, row }) => [x, row.y]);
  expect(corners).toEqual([[0, 0], [48, 0], ...[0, 32, 64, 96].map((x) => [x, 96])]);
});

it('gives a place again, but a long one not for a short text', () => {
  const shelves = new Shelves(SIDE);
  const [place] = fill(shelves, 128, 32);
  shelves.give(place!);
  expect(shelves.take(32, 32)).toBeNull();
  expect(shelves.take(96, 32)).toBe(place);
});

it('is shared out anew once it is empty', () => {
  const shelves = new Shelves(SIDE);
  for (const place of fill(shelves, 16, 16)) shelves.give(place);
  expect(fill(shelves, 128, 64)).toHaveLength(2);
});

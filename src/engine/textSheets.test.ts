import type { WebGLRenderer } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { Sheet, Shelves } from './textSheets';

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

it('a short text is written into a long place, which its picture does not fill', () => {
  const sheet = new Sheet();
  const texSubImage2D = vi.fn();
  const card = { width: sheet.pixelWidth } as Parameters<Sheet['upload']>[0];
  sheet.on('update', () => sheet.upload(card, { texSubImage2D } as unknown as WebGL2RenderingContext));
  const renderer = { texture: { initSource() {} } } as unknown as WebGLRenderer;
  const row = { y: 0, height: 32, end: 128, free: [] };
  sheet.write(renderer, { width: 64 } as HTMLCanvasElement, { row, x: 32, width: 96 });
  // More than there is would be refused as a whole.
  expect(texSubImage2D.mock.calls.map((call: number[]) => call.slice(2, 6))).toEqual([[32, 0, 64, 32]]);
});

import type { WebGLRenderer } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { Sheet, Shelves } from './textSheets';

const SIDE = 128;

/** Takes areas of this size until there is no room left. */
function fill(shelves: Shelves, width: number, height: number) {
  const places = [];
  for (let place = shelves.takeArea(width, height); place; place = shelves.takeArea(width, height))
    places.push(place);
  return places;
}

it('Shelves gives each text its own area, until there is no room left', () => {
  const shelves = new Shelves(SIDE);
  const places = [...fill(shelves, 48, 96), ...fill(shelves, 32, 32)];
  const corners = places.map(({ x, row }) => [x, row.y]);
  expect(corners).toEqual([[0, 0], [48, 0], ...[0, 32, 64, 96].map((x) => [x, 96])]);
});

it('Shelves reuses a released area, but not a long one for a short text', () => {
  const shelves = new Shelves(SIDE);
  const [place] = fill(shelves, 128, 32);
  shelves.releaseArea(place!);
  expect(shelves.takeArea(32, 32)).toBeNull();
  expect(shelves.takeArea(96, 32)).toBe(place);
});

it('Shelves can be divided in a new way when all areas were released', () => {
  const shelves = new Shelves(SIDE);
  for (const place of fill(shelves, 16, 16)) shelves.releaseArea(place);
  expect(fill(shelves, 128, 64)).toHaveLength(2);
});

it('a short text in a long area uploads only as much as its canvas contains', () => {
  const sheet = new Sheet();
  const texSubImage2D = vi.fn();
  const card = { width: sheet.pixelWidth } as Parameters<Sheet['upload']>[0];
  sheet.on('update', () => sheet.upload(card, { texSubImage2D } as unknown as WebGL2RenderingContext));
  const renderer = { texture: { initSource() {} } } as unknown as WebGLRenderer;
  const row = { y: 0, height: 32, end: 128, free: [] };
  sheet.uploadText(renderer, { width: 64 } as HTMLCanvasElement, { row, x: 32, width: 96 });
  // WebGL refuses an upload that is larger than the canvas.
  expect(texSubImage2D.mock.calls.map((call: number[]) => call.slice(2, 6))).toEqual([[32, 0, 64, 32]]);
});

import type { WebGLRenderer } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { Sheet, Shelves } from './textSheets';

const SIDE = 128;

/** Takes areas of this size until there is no room left. */
function fill(shelves: Shelves, width: number, height: number) {
  const areas = [];
  for (let area = shelves.reserveArea(width, height); area; area = shelves.reserveArea(width, height))
    areas.push(area);
  return areas;
}

it('each text on a sheet gets its own area until the sheet is full', () => {
  const shelves = new Shelves(SIDE);
  const areas = [...fill(shelves, 48, 96), ...fill(shelves, 32, 32)];
  const corners = areas.map(({ x, row }) => [x, row.y]);
  expect(corners).toEqual([[0, 0], [48, 0], ...[0, 32, 64, 96].map((x) => [x, 96])]);
});

it('a released area on a sheet is reused, unless it is much too wide for the new text', () => {
  const shelves = new Shelves(SIDE);
  const [area] = fill(shelves, 128, 32);
  shelves.releaseArea(area!);
  expect(shelves.reserveArea(32, 32)).toBeNull();
  expect(shelves.reserveArea(96, 32)).toBe(area);
});

it('a sheet can be divided into areas of another size once all its areas are released', () => {
  const shelves = new Shelves(SIDE);
  for (const area of fill(shelves, 16, 16)) shelves.releaseArea(area);
  expect(fill(shelves, 128, 64)).toHaveLength(2);
});

it("a sheet uploads no more than the text's canvas, even if the reserved area is wider", () => {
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

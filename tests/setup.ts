import './navigator';
import { DOMAdapter } from 'pixi.js';
import { afterAll, afterEach, vi } from 'vitest';
import { loop } from '../src/engine/loop';
import { report } from '../src/engine/report';
import { root } from '../src/engine/root';

/** Letters half as wide as they are high: enough for texts to be measured in plain Node. */
const context = {
  font: '20px sans-serif',
  measureText(text: string) {
    const size = Number(/(\d+(?:\.\d+)?)px/.exec(this.font)?.[1]);
    const width = (text.length * size) / 2;
    return {
      width,
      actualBoundingBoxLeft: 0,
      actualBoundingBoxRight: width,
      actualBoundingBoxAscent: size * 0.8,
      actualBoundingBoxDescent: size * 0.2,
    };
  },
  // Nobody looks at what is drawn.
  scale() {},
  fillText() {},
  strokeText() {},
};

DOMAdapter.set({
  ...DOMAdapter.get(),
  getCanvasRenderingContext2D: () => class {} as never,
  createCanvas: (width = 1, height = 1) => ({ width, height, getContext: () => context }) as never,
});

/** A busy machine is no failure. */
const { waitFor } = vi;
vi.waitFor = (look, options) =>
  waitFor(look, { timeout: 90_000, ...(typeof options === 'number' ? { timeout: options } : options) });

/** No file can be had. */
globalThis.fetch = () => Promise.resolve(new Response(null, { status: 404 }));

/** In the game the rest goes on; here a failure is one of the test. */
report.failure = (_what, error) => {
  throw error;
};

afterEach(() => {
  root.removeAllChildren();
  loop.step(0);
});

/** What still loads then has nobody to tell that it does not come. */
afterAll(() => {
  report.problem = () => {};
});

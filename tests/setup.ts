import './navigator';
import { DOMAdapter } from 'pixi.js';
import { afterAll, afterEach, vi } from 'vitest';
import { loop } from '../src/engine/loop';
import { report } from '../src/engine/report';
import { root } from '../src/engine/root';

/** A canvas context that can measure text in Node.js. Each letter is half as wide as it is high. */
const context = {
  font: '20px sans-serif',
  measureText(text: string) {
    const fontSize = Number(/(\d+(?:\.\d+)?)px/.exec(this.font)?.[1]);
    const width = (text.length * fontSize) / 2;
    return {
      width,
      actualBoundingBoxLeft: 0,
      actualBoundingBoxRight: width,
      actualBoundingBoxAscent: fontSize * 0.8,
      actualBoundingBoxDescent: fontSize * 0.2,
    };
  },
  // Drawing functions do nothing because the tests do not look at the result.
  scale() {},
  fillText() {},
  strokeText() {},
};

DOMAdapter.set({
  ...DOMAdapter.get(),
  getCanvasRenderingContext2D: () => class {} as never,
  createCanvas: (width = 1, height = 1) => ({ width, height, getContext: () => context }) as never,
});

/** Gives `vi.waitFor` a long default timeout, so tests do not fail on a busy machine. */
const { waitFor } = vi;
vi.waitFor = (look, options) =>
  waitFor(look, { timeout: 90_000, ...(typeof options === 'number' ? { timeout: options } : options) });

/** No file can be loaded in these tests: every request fails. */
globalThis.fetch = () => Promise.resolve(new Response(null, { status: 404 }));

/** The game normally reports errors and continues. Here, they have to make the test fail. */
report.logFailure = (_what, error) => {
  throw error;
};

afterEach(() => {
  root.removeAllChildren();
  loop.step(0);
});

/** Files may still be loading after the last test, so do not report their failures. */
afterAll(() => {
  report.logProblem = () => {};
});

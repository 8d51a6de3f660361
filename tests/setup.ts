import './navigator';
import { DOMAdapter } from 'pixi.js';
import { afterEach } from 'vitest';
import { loop } from '../src/engine/loop';
import { patience } from '../src/engine/prefab';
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

/** The first test that opens a view reads its code, which takes as long as the machine is busy. */
patience.code = 60;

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

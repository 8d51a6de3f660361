import type { WebGLRenderer } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { Writing } from './writing';

test.each([
  ['quick', 0, 8],
  ['late', 30, 4],
])('a %s frame writes what it has time for, and the next one goes on', (_name, before, written) => {
  let time = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const makeText = () => {
    const letters: { currentKey: string }[] = [];
    return { styleKey: 'new', parentRenderGroup: { structureDidChange: false }, _gpuData: letters };
  };
  const texts = Array.from({ length: 10 }, makeText);
  const pipe = {
    addRenderable(text: (typeof texts)[number]) {
      if (text._gpuData[0]) return;
      text._gpuData[0] = { currentKey: text.styleKey };
      time += 1.01;
    },
  };
  const writing = new Writing({ uid: 0, renderPipes: { text: pipe, batch: {} } } as unknown as WebGLRenderer);
  const draw = () => {
    writing.resume();
    time += before;
    for (const text of texts) pipe.addRenderable(text);
    return texts.filter((text) => text._gpuData[0]).length;
  };
  expect([draw(), writing.isFinished]).toEqual([written, false]);
  expect(draw()).toBe(Math.min(2 * written, texts.length));
});

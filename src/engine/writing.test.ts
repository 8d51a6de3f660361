import type { WebGLRenderer } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { Writing } from './writing';

test.each([
  ['a quick frame writes what it has time for, and the next one goes on', 0, [8, 10]],
  ['a late frame leaves new texts to the next, which writes some although it is late, too', 30, [0, 4]],
])('%s', (_name, before, written) => {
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
  const renderPipes = { text: pipe, bitmapText: { addRenderable() {} }, batch: {} };
  const writing = new Writing({ uid: 0, renderPipes } as unknown as WebGLRenderer);
  const draw = () => {
    writing.resume(time);
    time += before;
    for (const text of texts) pipe.addRenderable(text);
    return texts.filter((text) => text._gpuData[0]).length;
  };
  expect([draw(), draw()]).toEqual(written);
  expect(writing.isFinished).toBe(written[1] === texts.length);
});

import type { Container, WebGLRenderer } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { TextPreparer } from './textPreparer';

test('TextPreparer draws many new texts in several short steps', () => {
  let time = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => time);
  const group = { structureDidChange: true };
  const texts = Array.from({ length: 20 }, () => ({
    styleKey: 'new',
    parentRenderGroup: group,
    _gpuData: [] as { currentKey: string }[],
  }));
  type Text = (typeof texts)[number];
  const shown = new Set<Text>();
  const pipe = {
    _updateGpuText(text: Text) {
      text._gpuData[0] = { currentKey: text.styleKey };
      time++;
    },
    addRenderable(text: Text) {
      if (!text._gpuData[0]) pipe._updateGpuText(text);
      shown.add(text);
    },
  };
  const preparer = new TextPreparer({
    uid: 0,
    renderPipes: { text: pipe, bitmapText: { addRenderable() {} } },
    renderGroup: {
      _updateRenderGroups() {
        if (group.structureDidChange) texts.forEach((text) => pipe.addRenderable(text));
      },
    },
  } as unknown as WebGLRenderer);

  const steps = preparer.prepareText({ enableRenderGroup() {} } as Container, time);
  const times = [time];
  while (!steps.next().done) times.push(time);
  const longest = Math.max(...times.slice(1).map((end, i) => end - times[i]!));
  expect([shown.size, time, longest]).toEqual([20, 20, 8]);
});

import { expect, it, vi } from 'vitest';
import { preloadPicture, takePreloadedPicture } from './startup';

it('takePreloadedPicture returns null if the download of a picture never finishes', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', () => Promise.resolve({ blob: () => new Promise(() => {}) }));
  void preloadPicture('https://game/Pictures/sky.webp');
  const taken = takePreloadedPicture('Pictures/sky.webp');
  await vi.runAllTimersAsync();
  expect(await taken).toBeNull();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

import { expect, it, vi } from 'vitest';
import { readAhead, takeReadAhead } from './ahead';

it('takeReadAhead returns null if the download of a picture never finishes', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', () => Promise.resolve({ blob: () => new Promise(() => {}) }));
  void readAhead('https://game/Pictures/sky.webp');
  const taken = takeReadAhead('Pictures/sky.webp');
  await vi.runAllTimersAsync();
  expect(await taken).toBeNull();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

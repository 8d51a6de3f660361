import { expect, it, vi } from 'vitest';
import { readAhead, takeReadAhead } from './ahead';

it('does not wait for ever for an answer that never ends', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', () => Promise.resolve({ blob: () => new Promise(() => {}) }));
  void readAhead('https://game/Pictures/sky.webp');
  const taken = takeReadAhead('Pictures/sky.webp');
  await vi.runAllTimersAsync();
  expect(await taken).toBeNull();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

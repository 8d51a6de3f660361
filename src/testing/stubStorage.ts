import { vi } from 'vitest';

/** Replaces the browser's storage with an empty one, and returns the map that holds its content. */
export function stubStorage() {
  const storedItems = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => storedItems.get(key) ?? null,
    setItem: (key: string, value: string) => storedItems.set(key, value),
    removeItem: (key: string) => storedItems.delete(key),
  });
  return storedItems;
}

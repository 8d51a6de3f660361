import { resolve } from 'node:path';
import { expect, test } from 'vitest';
import { isFileLoadingAllowed, resolveConfig } from 'vite';

/** `isFileLoadingAllowed` also accepts the complete configuration, although its type says otherwise. */
type Config = Parameters<typeof isFileLoadingAllowed>[0];

test.each([
  ['src/main.ts', true],
  ['.players/players.db', false],
  ['.players/players.db-wal', false],
  ['.git/config', false],
])(
  'the development server serves source files, but no player data or Git files (%s)',
  async (path, isServed) => {
    const config = (await resolveConfig({}, 'serve')) as unknown as Config;
    expect(isFileLoadingAllowed(config, resolve(path).replaceAll('\\', '/'))).toBe(isServed);
  },
);

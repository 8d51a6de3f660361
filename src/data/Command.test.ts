import { expect, it } from 'vitest';
import { Command } from './Command';

it('all server commands and local events have unique names', () => {
  const entries = Object.entries(Command).filter(([, text]) => typeof text === 'string') as [
    string,
    string,
  ][];
  expect(new Set(entries.map(([, text]) => text)).size).toBe(entries.length);
  for (const [name, text] of entries) expect(text.startsWith('ui')).toBe(name.startsWith('UI_CMD_'));
});

import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { compile } from './compile.js';

it('was run after the last change of the schemas', async () => {
  for (const { file, text } of await compile()) expect(readFileSync(file, 'utf8')).toBe(text);
});

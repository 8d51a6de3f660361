import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { generateFiles } from './compile.js';

it('the generated protocol code is up to date with the .proto files', async () => {
  for (const { file, text } of await generateFiles()) expect(readFileSync(file, 'utf8')).toBe(text);
});

import { ESLint } from 'eslint';
import { expect, it } from 'vitest';

/** What the linter says of `src/engine/component.ts`, which `node.ts` imports, if it held this code. */
async function rulesBrokenBy(code: string) {
  const [result] = await new ESLint().lintText(code, { filePath: 'src/engine/component.ts' });
  return result!.messages.map(({ ruleId }) => ruleId);
}

it('forbids import cycles, except those of types alone', async () => {
  expect(await rulesBrokenBy("import { Node } from './node';\nexport const made = new Node();\n")).toEqual([
    'import-x/no-cycle',
  ]);
  expect(await rulesBrokenBy("import type { Node } from './node';\nexport type Made = Node;\n")).toEqual([]);
});

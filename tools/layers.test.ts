import { RuleTester } from 'eslint';
import { describe, it } from 'vitest';
import { layers } from './layers.js';

RuleTester.describe = describe;
RuleTester.it = it;

const at = (filename: string, code: string) => ({ filename, code });

new RuleTester().run('layers', layers, {
  valid: [
    at('src/core/GameCore.ts', "import { UIManager } from '#framework/ui/UIManager';"),
    at('resources/Prefabs/Alert.ts', "import { Alert } from '#framework/ui/Alert';"),
    at('src/engine/node.ts', "import { Container } from 'pixi.js';"),
    at('src/framework/pieces/text.ts', "import { fonts } from '#art/theme';"),
  ],
  invalid: [
    {
      ...at('src/framework/ui/BaseUI.ts', "import { GameCore } from '#core/GameCore';"),
      errors: [{ messageId: 'up' }],
    },
    {
      ...at('src/data/Command.ts', "export * from '../engine/../network/x';"),
      errors: [{ messageId: 'up' }],
    },
    { ...at('src/core/GameCore.ts', "import('#resources/Prefabs/Alert');"), errors: [{ messageId: 'up' }] },
    { ...at('src/engine/page.ts', "import { start } from '../main';"), errors: [{ messageId: 'up' }] },
    { ...at('src/game/Card.ts', "import { Sprite } from 'pixi.js';"), errors: [{ messageId: 'engine' }] },
  ],
});

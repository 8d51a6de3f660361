import { relative, sep } from 'node:path';

/** The folders of the game, highest first. Code is imported only downwards. */
const LAYERS = [
  'src/main.ts',
  'resources',
  'src/game',
  'src/core',
  'src/platform',
  'src/model',
  'src/network',
  'src/framework',
  'src/data',
  'src/engine',
  'art/src/theme.js',
];

/** Only the engine knows these, so that another could take their place. */
const ENGINE_ONLY = /^(pixi\.js|howler)(\/|$)/;

const levelOf = (path) => LAYERS.findIndex((folder) => path === folder || path.startsWith(`${folder}/`));

/** Where an import leads: subpaths begin with "#", the rest is relative. */
function target(file, source) {
  const mapped = /^#(art|resources)\/(.*)/.exec(source);
  if (mapped) return mapped[1] === 'art' ? `art/src/${mapped[2]}.js` : `resources/${mapped[2]}`;
  if (source.startsWith('#')) return `src/${source.slice(1)}`;
  if (!source.startsWith('.')) return null;
  return new URL(source, `file:///${file}`).pathname.slice(1);
}

/** @type {import('eslint').Rule.RuleModule} */
export const layers = {
  meta: {
    messages: {
      up: '{{from}} lies below {{to}}: import only its types, or let main.ts hand it down.',
      engine: 'Only src/engine knows {{to}}.',
    },
  },
  create(context) {
    const file = relative(context.cwd, context.filename).split(sep).join('/');
    const level = levelOf(file);
    const check = (node) => {
      const source = node.source?.value;
      const isType = node.importKind === 'type' || node.exportKind === 'type';
      if (typeof source !== 'string' || isType || level < 0) return;
      if (ENGINE_ONLY.test(source)) {
        if (!file.startsWith('src/engine/'))
          context.report({ node, messageId: 'engine', data: { to: source } });
        return;
      }
      const to = target(file, source);
      if (to === null) return;
      const aim = levelOf(to) >= 0 ? levelOf(to) : levelOf(`${to}.ts`);
      if (aim >= 0 && aim < level) context.report({ node, messageId: 'up', data: { from: file, to } });
    };
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    };
  },
};

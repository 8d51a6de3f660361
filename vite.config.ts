import { defineConfig, resolveConfig, runnerImport, type Plugin } from 'vite';
import type { settings } from './src/data/settings';

/** The page itself loads only `opening.ts`. It asks for the game at once all the same. */
const preloadGame: Plugin = {
  name: 'preload-game',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { chunk, bundle = {} }) {
      const files = (chunk?.dynamicImports ?? []).flatMap((name) => {
        const game = bundle[name];
        return game?.type === 'chunk' ? [name, ...game.imports] : [];
      });
      return files
        .filter((file) => file !== chunk?.fileName)
        .map((file) => ({
          tag: 'link',
          attrs: { rel: 'modulepreload', crossorigin: true, href: `./${file}` },
          injectTo: 'head',
        }));
    },
  },
};

/** The game runs no script but its own, and that of the social network if one is named. */
const allowOwnScripts: Plugin = {
  name: 'allow-own-scripts',
  apply: 'build',
  async transformIndexHtml(_html, { path }) {
    if (path !== '/index.html') return [];
    const { module } = await runnerImport<{ settings: typeof settings }>('./src/data/settings.ts');
    const { sdk } = module.settings.socialNetwork;
    const content = ['script-src', "'self'", ...(sdk ? [new URL(sdk).origin] : [])].join(' ');
    return [
      { tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' },
    ];
  },
};

/** The game server keeps its players beside the page's files, and nobody may fetch them from there. */
const hidePlayers: Plugin = {
  name: 'hide-players',
  apply: 'serve',
  async config() {
    // A list given here takes the place of the usual one.
    const { server } = await resolveConfig({ configFile: false }, 'serve');
    return { server: { fs: { deny: [...server.fs.deny, '**/.players/**'] } } };
  },
};

/** The library for the connection runs nearly whole as it is loaded. Browsers that are told so read it only once. */
const readAtOnce: Plugin = {
  name: 'read-at-once',
  generateBundle(_options, bundle) {
    for (const file of Object.values(bundle)) {
      const isLibrary = file.type === 'chunk' && file.name === 'sfs2x-api';
      if (isLibrary) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
    }
  },
};

export default defineConfig({
  // The built game runs from any folder.
  base: './',
  // Pictures, sounds and fonts keep their paths: prefabs ask for them by name.
  publicDir: 'resources/Assets',
  // A missing file answers 404 instead of the page.
  appType: 'mpa',
  plugins: [preloadGame, allowOwnScripts, hidePlayers, readAtOnce],
  build: {
    target: 'es2022',
    // A scene has a hundred pieces of code. To ask for all of them in one go would hold up a frame.
    modulePreload: false,
    // The first logo comes with the page.
    assetsInlineLimit: 20_000,
    // The texts of the libraries' licences go with the game; two lie with the pictures: protobuf
    // brings none, and sfs2x-api two that differ.
    license: { fileName: 'libraries.txt' },
    // The largest chunk holds the drawing library and what every screen rests on: all of it is
    // needed at once.
    chunkSizeWarningLimit: 900,
  },
});

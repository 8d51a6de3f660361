import { defineConfig, resolveConfig, runnerImport, type Plugin } from 'vite';
import type { settings } from './src/data/settings';

/**
 * Adds preload links for the game's code to the page. Without them, the browser would not request this code until the
 * small `opening.ts` has run.
 */
const preloadGame: Plugin = {
  name: 'preload-game',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { chunk, bundle = {} }) {
      // The small first file loads the game's code with dynamic imports.
      const files = (chunk?.dynamicImports ?? []).flatMap((name) => {
        const gameChunk = bundle[name];
        return gameChunk?.type === 'chunk' ? [name, ...gameChunk.imports] : [];
      });
      // The game's code also imports the first file. Leave that file out because the page has already loaded it.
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

/**
 * Adds a security policy that allows only the game's own scripts, and those of the social network if one is configured.
 */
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

/** Blocks requests for the folder `.players`, where the game server keeps its player database. */
const hidePlayers: Plugin = {
  name: 'hide-players',
  apply: 'serve',
  async config() {
    // A list given here replaces the default one, so include its entries.
    const { server } = await resolveConfig({ configFile: false }, 'serve');
    return { server: { fs: { deny: [...server.fs.deny, '**/.players/**'] } } };
  },
};

/**
 * Tells browsers to compile the whole network library when it loads. Nearly all of its functions run at that point and
 * would otherwise be parsed twice.
 */
const compileAtOnce: Plugin = {
  name: 'compile-at-once',
  generateBundle(_options, bundle) {
    for (const file of Object.values(bundle)) {
      const isNetworkLibrary = file.type === 'chunk' && file.name === 'sfs2x-api';
      if (isNetworkLibrary) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
    }
  },
};

export default defineConfig({
  // A relative path lets the built game run from any folder.
  base: './',
  // Pictures, sounds and fonts keep their paths in the build because prefabs load them by name.
  publicDir: 'resources/Assets',
  // Answers requests for missing files with 404 instead of the main page.
  appType: 'mpa',
  plugins: [preloadGame, allowOwnScripts, hidePlayers, compileAtOnce],
  build: {
    target: 'es2022',
    // A scene consists of about a hundred small files. Preloading all of them together would delay a frame.
    modulePreload: false,
    // In bytes. Smaller files are embedded, so the first logo, for example, is shown without another request.
    assetsInlineLimit: 20_000,
    // File with the licence texts of the libraries. Two of them are in `resources/Assets` instead: protobuf comes
    // without a licence text, and sfs2x-api with two different ones.
    license: { fileName: 'libraries.txt' },
    // In kilobytes. The largest file contains the drawing library and the code that every screen needs, so there is no
    // point in splitting it.
    chunkSizeWarningLimit: 900,
  },
});

import { runtime } from '#data/Config';
import { loop } from '#engine/loop';
import { page } from '#engine/page';
import { setPrefabFiles, type PrefabFile } from '#engine/prefab';
import { preloadScene, scenes } from '#engine/scenes';
import { detectInstantGame } from '#platform/social/FBAppConfig';
import * as LoginScene from '#resources/Scenes/LoginScene';
import { fillAbove } from './fillAbove';

fillAbove();

/**
 * Each prefab and scene is a file of its own that loads when it is first opened. Only the first scene comes at once,
 * and with it the cover between scenes.
 */
setPrefabFiles({
  ...import.meta.glob<PrefabFile>([
    '/resources/Prefabs/**/*.ts',
    '/resources/Scenes/*.ts',
    '!/resources/Scenes/LoginScene.ts',
    '!/resources/Prefabs/Loading/LoadingBg.ts',
  ]),
  'Scenes/LoginScene': () => Promise.resolve(LoginScene),
});

/** Texts are measured as soon as they are written, so their fonts come first. */
const fonts = ['600 20px Fredoka', '800 20px Nunito', '900 20px Nunito'];

async function start() {
  detectInstantGame();
  const [scene] = await Promise.all([
    preloadScene(runtime.isInstantGame ? 'FBLoginScene' : 'LoginScene'),
    page.open(),
    // A font that is lost on the way only makes the texts plainer.
    Promise.allSettled(fonts.map((font) => document.fonts.load(font))),
  ]);
  scenes.show(scene);
  // For those who measure or test the page.
  Object.assign(globalThis, { isReady: true, scenes, loop });
}

void start();

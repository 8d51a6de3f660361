import { input } from './input';
import { Label } from './label';
import { Layout } from './layout';
import type { Node } from './node';
import { page } from './page';
import { Pixels } from './pictureUploads';
import { buildInFrames, runSteps, getBuildSteps, type BuildSteps, type Prefab } from './prefab';
import { loadPrefab, type OnProgress } from './prefabFiles';
import { freeMemory, releaseLongUnusedPictures } from './releasePictures';
import { root } from './root';
import { schedule } from './schedule';
import { screen } from './screen';

/** Seconds between checks for unused pictures. */
const CHECK_INTERVAL = 10;

/** Scenes that were built in advance, by name. */
const prebuiltScenes = new Map<string, Node>();
Pixels.freeMemory = () => freeMemory(prebuiltScenes.values());

/**
 * Loads a scene's code and pictures. Can be called long before the scene opens: files that failed to load are requested
 * again when it does.
 */
export function preloadScene(name: string, onProgress?: OnProgress): Promise<Prefab> {
  const loading = loadPrefab(`Scenes/${name}`, onProgress).then((prefab) => {
    function* buildInSteps(): BuildSteps {
      const scene = prebuiltScenes.get(name);
      prebuiltScenes.delete(name);
      return scene ?? (yield* getBuildSteps(prefab));
    }
    const build: Prefab = () => runSteps(buildInSteps());
    build.buildInSteps = buildInSteps;
    return build;
  });
  // Callers that only preload a scene do not handle errors, so prevent an unhandled rejection.
  loading.catch(() => {});
  return loading;
}

/** Loads and builds a scene in advance so that it can open without a delay. Building is the slowest part. */
export async function prebuildScene(name: string) {
  const { current: initialScene } = scenes;
  const build = await preloadScene(name).catch(() => null);
  // The player may have opened this or another scene in the meantime.
  if (!build || scenes.current !== initialScene) return null;
  const scene = await buildInFrames(build);
  prebuiltScenes.set(name, scene);
  return scene;
}

/** How long touches are ignored after a scene change, in seconds. */
const TOUCH_BLOCK_SECONDS = 0.3;

export const scenes = {
  /** The node of the open scene, as large as the screen. It contains the scene's view and its popups. */
  current: null as Node | null,

  /** Replaces the open scene. The new scene's load hooks run before this method returns. */
  show(build: Prefab): Node {
    page.fit();
    const scene = build();
    scene.name = 'Canvas';
    scene.setSize(screen.width, screen.height);
    // If the player taps twice, the second tap was meant for the old scene.
    if (scenes.current?.isLive) input.blockTouches(TOUCH_BLOCK_SECONDS);
    scenes.current?.destroy();
    scenes.current = scene;
    schedule(scenes, releaseLongUnusedPictures, CHECK_INTERVAL);
    root.addChild(scene);
    return scene;
  },

  /** Adapts all layouts and labels after the window has been resized. */
  adaptToWindow() {
    scenes.current?.setSize(screen.width, screen.height);
    for (const layout of root.getComponentsBelow(Layout)) layout.adaptToScreen();
    for (const label of root.getComponentsBelow(Label)) label.updateResolution();
  },
};

page.on('fit', scenes.adaptToWindow);

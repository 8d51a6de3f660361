import type { Node } from './node';
import { page } from './page';
import { loadPrefab, type Prefab } from './prefab';
import { root } from './root';
import { screen } from './screen';

const ready = new Map<string, Promise<Prefab>>();

/** Loads a scene's code and pictures ahead of its opening. */
export function preloadScene(name: string): Promise<Prefab> {
  let loading = ready.get(name);
  if (!loading) {
    loading = loadPrefab(`Scenes/${name}`);
    ready.set(name, loading);
    loading.catch(() => ready.delete(name));
  }
  return loading;
}

export const scenes = {
  /** The running scene's node, which fills the screen: its view and its popup layer stand on it. */
  current: null as Node | null,

  /** The old scene goes as a whole, and the load hooks of the new one run before this returns. */
  show(build: Prefab): Node {
    scenes.current?.destroy();
    page.fit();
    const scene = build();
    scene.name = 'Canvas';
    scene.setSize(screen.width, screen.height);
    scenes.current = scene;
    return root.addChild(scene);
  },
};

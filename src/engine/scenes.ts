import { input } from './input';
import { Label } from './label';
import { Layout } from './layout';
import type { Node } from './node';
import { page } from './page';
import { loadPrefab, type Prefab } from './prefab';
import { root } from './root';
import { screen } from './screen';

/** Loads a scene's code and pictures, also ahead of its opening. What did not come is asked for again then. */
export function preloadScene(name: string): Promise<Prefab> {
  const loading = loadPrefab(`Scenes/${name}`);
  // Who loads ahead need not hear of a failure.
  loading.catch(() => {});
  return loading;
}

/** Seconds after a change of scene. */
const TAPS_REST = 0.4;

export const scenes = {
  /** The running scene's node, which fills the screen: its view and its popup layer stand on it. */
  current: null as Node | null,

  /** The old scene goes as a whole, and the load hooks of the new one run before this returns. */
  show(build: Prefab): Node {
    page.fit();
    const scene = build();
    scene.name = 'Canvas';
    scene.setSize(screen.width, screen.height);
    // Whoever tapped twice meant the scene that he saw.
    if (scenes.current?.isLive) input.rest(TAPS_REST);
    scenes.current?.destroy();
    scenes.current = scene;
    return root.addChild(scene);
  },

  /** The window has another shape: everything goes to its place in it. */
  fit() {
    scenes.current?.setSize(screen.width, screen.height);
    for (const layout of root.getComponentsBelow(Layout)) layout.fit();
    for (const label of root.getComponentsBelow(Label)) label.sharpen();
  },
};

page.on('fit', scenes.fit);

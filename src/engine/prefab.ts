import type { Component } from './component';
import { Layout } from './layout';
import { Node, type Child } from './node';
import { page } from './page';
import { loadPictures } from './pictures';

/** Builds the nodes of a screen, popup or widget anew at each call. No hook runs until they are in the tree. */
export type Prefab = () => Node;

/** A file under `resources/`: its prefab, and the pictures that must be there before it is built. */
export interface PrefabFile {
  default: Prefab;
  pictures?: readonly string[];
}

/**
 * A prefab whose root carries `View`. The layout gets the fresh view, gives each of its fields the node or
 * component where that is made, and answers what stands on the root:
 *
 *     export default prefab(Alert, (view) => [
 *       (view.blackBg = dimmer()),
 *       (view.popupBg = frame({ width: 540, height: 300 }, (view.titleLabel = title()), ...)),
 *     ]);
 */
export function prefab<V extends Component>(View: new () => V, layout: (view: V) => Child | Child[]): Prefab {
  const build = () => {
    const node = new Node();
    const children = layout(node.addComponent(View));
    return node.add(...(Array.isArray(children) ? children : [children]));
  };
  return () => Layout.build(build);
}

/** What every popup is built from. A scene names it when it needs it, since the first one does without. */
const POPUP_PICTURES = ['kit'];

let files: Record<string, () => Promise<PrefabFile>> = {};

/**
 * Tells where the prefabs are: functions that load them, by their files. Done once at start. Answers the paths by
 * which they are known from then on: below `resources/` and without ending.
 */
export function setPrefabFiles(found: typeof files): string[] {
  files = Object.fromEntries(
    Object.entries(found).map(([file, load]) => [file.replace(/^\/resources\/|\.ts$/g, ''), load]),
  );
  return Object.keys(files);
}

/** The loader of a prefab's file; layouts name it with an ending. */
const fileOf = (path: string) => files[path.replace(/\.prefab$/, '')];

/** Screens may be named before they are made. */
export const hasPrefab = (path: string) => fileOf(path) !== undefined;

/** Loads the code and the pictures of a prefab; from then on it builds at once. */
export async function loadPrefab(path: string): Promise<Prefab> {
  const load = fileOf(path);
  if (!load) throw new Error(`Missing prefab: ${path}`);
  const file = await load().catch((error: unknown) => {
    page.isIncomplete = true;
    throw error;
  });
  // A missing picture is reported and shows; the screen opens all the same.
  const pictures = [...(file.pictures ?? []), ...(path.startsWith('Prefabs/') ? POPUP_PICTURES : [])];
  await Promise.allSettled(pictures.map(loadPictures));
  return file.default;
}

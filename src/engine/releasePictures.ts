import type { Container, Sprite, TextureSource } from 'pixi.js';
import { Layout } from './layout';
import { loop } from './loop';
import type { Node } from './node';
import { pictureFiles, getLoadedFile } from './pictures';
import { root } from './root';
import { Skeleton } from './skeleton/skeleton';

/** Number of consecutive checks in which a picture must be unused before it is released. */
const MAX_UNUSED_CHECKS = 6;
/** Atlases that are never released. The first screen needs them, and other screens use them without naming them. */
const PERMANENT_ATLASES = ['start'];
/** Bytes that all pictures can take before unused ones are released at once. Phones close pages that use much more. */
const MEMORY_LIMIT = 100e6;
/** Milliseconds for which a requested picture is kept, because it may be about to be shown. */
const KEEP_TIME = 4000;

function collectTextures(view: Container, sources: Set<TextureSource | undefined>) {
  const { texture } = view as Sprite;
  if (texture) sources.add(texture.source);
  for (const child of view.children) collectTextures(child, sources);
}

/** Returns the textures that these nodes draw or have listed as needed. Hidden nodes count as well. */
function findNeededTextures(...nodes: Node[]) {
  const needed = new Set<TextureSource | undefined>();
  const named = [...PERMANENT_ATLASES];
  for (const node of nodes) {
    collectTextures(node.container, needed);
    for (const layout of [node.getComponent(Layout), ...node.getComponentsBelow(Layout)])
      if (layout) named.push(...layout.pictures);
    for (const { pictures } of node.getComponentsBelow(Skeleton))
      for (const { source } of pictures) needed.add(source);
  }
  for (const name of named) needed.add(getLoadedFile(name));
  return needed;
}

/** Releases pictures that no screen has needed for a while. Called every few seconds. */
export const releasePictures = () => releaseUnusedPictures(MAX_UNUSED_CHECKS);

/** Releases pictures that were unused in this many consecutive checks. */
export function releaseUnusedPictures(looks: number) {
  const needed = findNeededTextures(root);
  for (const image of pictureFiles.values()) {
    image.idleLooks = needed.has(image) ? 0 : image.idleLooks + 1;
    if (image.idleLooks >= looks) image.release();
  }
}

/** The textures that were needed at the last check for `freeMemory`, and the frame of that check. */
let lastCheck = { frame: -1, needed: new Set<TextureSource | undefined>() };

/**
 * Called before another picture is loaded. If memory is short, releases unused pictures at once, the oldest first.
 * Scenes that were built in advance keep theirs.
 */
export function freeMemory(built: Iterable<Node>) {
  const there = [...pictureFiles.values()].filter((image) => !image.isReleased);
  let excess = there.reduce((sum, { bytes }) => sum + bytes, -MEMORY_LIMIT);
  if (excess <= 0) return;
  // Many pictures may load in one frame, and a search through all nodes is slow.
  if (lastCheck.frame !== loop.frame)
    lastCheck = { frame: loop.frame, needed: findNeededTextures(root, ...built) };
  const { needed } = lastCheck;
  const idle = there.filter(
    (image) => !needed.has(image) && performance.now() > image.requestedAt + KEEP_TIME,
  );
  for (const image of idle.sort((a, b) => a.requestedAt - b.requestedAt)) {
    if (excess <= 0) return;
    image.release();
    excess -= image.bytes;
  }
}

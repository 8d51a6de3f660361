import type { Container, Sprite, TextureSource } from 'pixi.js';
import { Layout } from './layout';
import { images, loadedImage } from './pictures';
import { root } from './root';
import { Skeleton } from './skeleton/skeleton';

/** How often nobody may have needed them. */
const LOOKS = 6;
/** What the first screen needs, others use as well without naming it. */
const ALWAYS = ['start'];

function collect(view: Container, sources: Set<TextureSource | undefined>) {
  const { texture } = view as Sprite;
  if (texture) sources.add(texture.source);
  for (const child of view.children) collect(child, sources);
}

/**
 * Called every few seconds: lets go of the pictures that no screen has named or shown for a while. What is only hidden
 * counts as shown.
 */
export const releasePictures = () => releaseAfter(LOOKS);

/** Those that nobody was found to need so many times in a row. */
export function releaseAfter(looks: number) {
  const needed = new Set<TextureSource | undefined>();
  collect(root.view, needed);
  const named = root.getComponentsBelow(Layout).flatMap(({ pictures }) => pictures);
  for (const { pictures } of root.getComponentsBelow(Skeleton))
    for (const { source } of pictures) needed.add(source);
  for (const name of [...ALWAYS, ...named]) needed.add(loadedImage(name));
  for (const image of images.values()) {
    image.idleLooks = needed.has(image) ? 0 : image.idleLooks + 1;
    if (image.idleLooks >= looks) image.release();
  }
}

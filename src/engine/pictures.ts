import { ImageSource, Spritesheet, Texture, type SpritesheetData } from 'pixi.js';
import { fetchJson } from './files';
import { report } from './report';

/** How far a picture reaches over its face on each side, as a painted shadow does; in design pixels. */
export interface Padding {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface Atlas extends SpritesheetData {
  frames: Record<string, SpritesheetData['frames'][string] & { padding?: Padding }>;
}

const NO_PADDING: Padding = { left: 0, top: 0, right: 0, bottom: 0 };

/** `white` is there from the start: a plain face to be given any size and colour. */
const pictures = new Map<string, Texture>([['white', Texture.WHITE]]);
const paddings = new WeakMap<Texture, Padding>();
const atlases = new Map<string, Promise<void>>();

/** Stands in for a missing picture: easy to see, and nothing else breaks. */
export const missingPicture = new Texture({ source: Texture.WHITE.source, label: 'missing' });

export const paddingOf = (picture: Texture) => paddings.get(picture) ?? NO_PADDING;

/** The picture of that name from the atlases and pictures loaded so far. A missing one is reported once. */
export function findPicture(name: string): Texture {
  let picture = pictures.get(name);
  if (!picture) {
    report.problem(`Missing picture: ${name}`);
    pictures.set(name, (picture = missingPicture));
  }
  return picture;
}

export const hasPicture = (name: string) => (pictures.get(name) ?? missingPicture) !== missingPicture;

async function loadImage(url: string, scale: number) {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = url;
  await image.decode();
  return new ImageSource({ resource: image, resolution: scale });
}

/** Loads one picture and keeps it under `name`. Files named `...@2x` have two pixels for each design pixel. */
export async function loadPicture(url: string, name = url): Promise<Texture> {
  const picture = new Texture({ source: await loadImage(url, url.includes('@2x') ? 2 : 1) });
  pictures.set(name, picture);
  return picture;
}

/** Loads an atlas once; its pictures are then found by their names. */
export function loadAtlas(url: string): Promise<void> {
  let loading = atlases.get(url);
  if (!loading) {
    loading = readAtlas(url);
    atlases.set(url, loading);
    loading.catch(() => atlases.delete(url));
  }
  return loading;
}

async function readAtlas(url: string) {
  const [atlas, image] = await Promise.all([
    fetchJson<Atlas>(`${url}.json`),
    loadImage(`${url}.webp`, url.includes('@2x') ? 2 : 1),
  ]);
  const sheet = new Spritesheet(new Texture({ source: image }), atlas);
  const found = await sheet.parse();
  for (const [name, picture] of Object.entries(found)) {
    const padding = atlas.frames[name]?.padding;
    if (padding) paddings.set(picture, padding);
    pictures.set(name, picture);
  }
}

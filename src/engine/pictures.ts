import { BufferImageSource, ImageSource, Spritesheet, Texture, type SpritesheetData } from 'pixi.js';
import { fetchBlob, fetchJson } from './files';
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

const VIOLET = [0x74, 0x40, 0xe0, 0xff];
const PINK = [0xff, 0x5c, 0xc8, 0xff];
/** A chessboard of 64 pixels each way, with fields of 16. */
const board = Array.from({ length: 64 * 64 }, (_, i) => (((i >> 4) ^ (i >> 10)) & 1 ? PINK : VIOLET));

/** Stands in for a missing picture: easy to see, and nothing else breaks. */
export const missingPicture = new Texture({
  label: 'missing',
  source: new BufferImageSource({ resource: new Uint8Array(board.flat()), width: 64, height: 64 }),
});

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

const FOLDER = '/Pictures/';

/**
 * A file named `...@2x` has two pixels for each design pixel. Decoded like this a picture is ready for the graphics
 * card, and neither step holds up the page.
 */
export async function loadImage(url: string) {
  const resource = await createImageBitmap(await fetchBlob(url), { premultiplyAlpha: 'premultiply' });
  const resolution = Number(/@([\d.]+)x/.exec(url)?.[1] ?? 1);
  return new ImageSource({ resource, resolution, alphaMode: 'premultiplied-alpha' });
}

/** Loads a single picture and keeps it under `name`. */
export async function loadPicture(url: string, name = url): Promise<Texture> {
  const picture = new Texture({ source: await loadImage(url) });
  pictures.set(name, picture);
  return picture;
}

async function loadAtlas(name: string) {
  const url = `${FOLDER}${name}@2x`;
  const [atlas, source] = await Promise.all([fetchJson<Atlas>(`${url}.json`), loadImage(`${url}.webp`)]);
  const found = await new Spritesheet(new Texture({ source }), atlas).parse();
  for (const [frame, picture] of Object.entries(found)) {
    const padding = atlas.frames[frame]?.padding;
    if (padding) paddings.set(picture, padding);
    pictures.set(frame, picture);
  }
}

/** Milliseconds before the next try. */
const PAUSES = [500, 1000, 2000, 4000];

/** A connection that is lost for a moment costs that moment, not the picture. */
async function persist(load: () => Promise<unknown>) {
  for (const pause of PAUSES)
    try {
      return await load();
    } catch (error) {
      // So browsers call a lost connection. What the server lacks it will not have later.
      if (!(error instanceof TypeError)) throw error;
      await new Promise((done) => setTimeout(done, pause));
    }
  return load();
}

const loads = new Map<string, Promise<unknown>>();

/**
 * Loads pictures once, from below `Pictures/`: an atlas by its name, whose pictures are then found by theirs, or
 * a background as `Backgrounds/sky`, with its `@2x` if it has one.
 */
export function loadPictures(name: string): Promise<unknown> {
  let loading = loads.get(name);
  if (!loading) {
    const isSingle = name.includes('/');
    loading = persist(() =>
      isSingle ? loadPicture(`${FOLDER}${name}.webp`, name.replace(/@.*/, '')) : loadAtlas(name),
    );
    loads.set(name, loading);
    loading.catch((error: unknown) => {
      loads.delete(name);
      report.problem(`Missing pictures: ${name}`, error);
    });
  }
  return loading;
}

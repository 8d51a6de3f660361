import { BufferImageSource, Spritesheet, Texture, type SpritesheetData } from 'pixi.js';
import { takeReadAhead } from './ahead';
import type { Component } from './component';
import { fetchBlob, fetchJson } from './files';
import { Pixels } from './pixels';
import { report } from './report';

/**
 * Margins around a picture for effects such as a painted shadow, in design pixels. They extend beyond the node's
 * rectangle.
 */
interface Padding {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface Atlas extends SpritesheetData {
  frames: Record<string, SpritesheetData['frames'][string] & { padding?: Padding }>;
}

const NO_PADDING: Padding = { left: 0, top: 0, right: 0, bottom: 0 };

/** All loaded pictures by name. `white` always exists: a plain area that can have any size and colour. */
const pictures = new Map<string, Texture>([['white', Texture.WHITE]]);
const paddings = new WeakMap<Texture, Padding>();

const SIZE = 64;
const standIn = (label: string, resource: Uint8Array) =>
  new Texture({ label, source: new BufferImageSource({ resource, width: SIZE, height: SIZE }) });

const VIOLET = [0x74, 0x40, 0xe0, 0xff];
const PINK = [0xff, 0x5c, 0xc8, 0xff];
/** A chequered pattern with squares of 16 pixels. */
const board = Array.from({ length: SIZE * SIZE }, (_, i) => (((i >> 4) ^ (i >> 10)) & 1 ? PINK : VIOLET));

/** Shown instead of a missing picture. The mistake is easy to see, and everything else works. */
const missingPicture = standIn('missing', new Uint8Array(board.flat()));
/** A transparent picture, shown while the real one may still be loading. */
const comingPicture = standIn('coming', new Uint8Array(SIZE * SIZE * 4));

export const isStandIn = (picture: Texture | null) => picture === missingPicture || picture === comingPicture;

export const paddingOf = (picture: Texture) => paddings.get(picture) ?? NO_PADDING;

/** Returns the size of a picture without its margins for shadows. */
export function faceOf(picture: Texture) {
  const { left, top, right, bottom } = paddingOf(picture);
  return { width: picture.width - left - right, height: picture.height - top - bottom };
}

/** A component that shows a picture by its name. */
interface Seeker extends Component {
  /** Called when a download has finished or failed. The component then looks up its picture again. */
  seek(): void;
}

/**
 * Components that wait for their picture. The references are weak, so that destroyed components do not stay in memory.
 */
let seekers: WeakRef<Seeker>[] = [];
let loadsUnderWay = 0;
/** Names of atlases and single pictures that could not be loaded without a connection. */
const lost = new Set<string>();
/** Names of pictures that were requested although nothing was loading them. Each of them is reported at most once. */
const missing = new Set<string>();
/**
 * Names of atlases and single pictures that failed to load. They explain all missing pictures, which are not reported
 * then.
 */
const failed = new Set<string>();

/**
 * Returns the picture with this name, or a placeholder if it is not loaded. `seeker` is then asked to look it up again
 * after the next download. A missing picture is reported once.
 */
export function findPicture(name: string, seeker: Seeker): Texture {
  const picture = pictures.get(name);
  if (picture) return picture;
  seekers.push(new WeakRef(seeker));
  if (loadsUnderWay || lost.size) return comingPicture;
  if (!missing.has(name) && !failed.size) report.problem(`Missing picture: ${name}`);
  missing.add(name);
  return missingPicture;
}

/** Waits for a download, then lets the components that miss a picture look it up again. */
async function announce<T>(load: Promise<T>): Promise<T> {
  loadsUnderWay++;
  try {
    return await load;
  } finally {
    loadsUnderWay--;
    const asking = seekers;
    seekers = [];
    for (const each of asking) {
      const seeker = each.deref();
      if (seeker && !seeker.node.isDestroyed) seeker.seek();
    }
  }
}

const loads = new Map<string, Promise<unknown>>();

/** Loads something only once, unless the attempt fails. */
function once<T>(key: string, load: () => Promise<T>): Promise<T> {
  let loading = loads.get(key) as Promise<T> | undefined;
  if (!loading) {
    loads.set(key, (loading = load()));
    loading.catch(() => loads.delete(key));
  }
  return loading;
}

/** The picture files that are loaded, by URL. */
export const images = new Map<string, Pixels>();

/**
 * Loads a picture file. If its name ends in `@2x`, it has two pixels for each design pixel. Released pictures are
 * restored.
 */
export async function loadImage(url: string): Promise<Pixels> {
  const image = await once(url, async () => {
    const resolution = Number(/@([\d.]+)x/.exec(url)?.[1] ?? 1);
    const ahead = await takeReadAhead(url);
    const pixels = ahead
      ? new Pixels(ahead.file, ahead, resolution, ahead.texture)
      : await Pixels.read(await fetchBlob(url), resolution);
    images.set(url, pixels);
    return pixels;
  });
  await image.load();
  return image;
}

/** Loads a single picture and stores it under `name`. */
export function loadPicture(url: string, name = url): Promise<Texture> {
  const load = async () => {
    const picture = new Texture({ source: await loadImage(url) });
    pictures.set(name, picture);
    return picture;
  };
  return announce(load());
}

const FOLDER = 'Pictures/';
const isSingle = (name: string) => name.includes('/');
const addressOf = (name: string) => `${FOLDER}${name}${isSingle(name) ? '' : '@2x'}.webp`;

async function loadAtlas(name: string) {
  const [atlas, source] = await Promise.all([
    fetchJson<Atlas>(`${FOLDER}${name}@2x.json`),
    loadImage(addressOf(name)),
  ]);
  const found = await new Spritesheet(new Texture({ source }), atlas).parse();
  for (const [frame, picture] of Object.entries(found)) {
    const padding = atlas.frames[frame]?.padding;
    if (padding) paddings.set(picture, padding);
    pictures.set(frame, picture);
  }
}

const loadByName = (name: string) =>
  isSingle(name) ? loadPicture(addressOf(name), name.replace(/@.*/, '')) : loadAtlas(name);

/** Milliseconds before the next attempt to load a file. Null means that there is none. */
const PAUSES = [500, 1000, 2000, 4000, null];

/** Loads an atlas or a single picture. If the connection is lost for a moment, the download is only delayed. */
async function persist(name: string) {
  for (const pause of PAUSES)
    try {
      await loadByName(name);
      lost.delete(name);
      return;
    } catch (error) {
      // Browsers report a lost connection as a `TypeError`. Other errors are permanent, for example if the server does
      // not have the file.
      if (!(error instanceof TypeError)) throw error;
      lost.add(name);
      if (pause === null) throw error;
      await new Promise((done) => setTimeout(done, pause));
    }
}

/**
 * Loads pictures from the folder `Pictures/`, only once. The name is that of an atlas, or of a single background such
 * as `Backgrounds/sky`, with `@2x` if its file name has that. If the pictures were released since, they are restored.
 */
export async function loadPictures(name: string): Promise<void> {
  await once(name, () => announce(persist(name))).catch((error: unknown) => {
    if (!failed.has(name)) report.problem(`Missing pictures: ${name}`, error);
    failed.add(name);
    throw error;
  });
  failed.delete(name);
  await loadedImage(name)?.load();
}

/** Whether pictures are being downloaded or restored to the graphics card. */
export const arePicturesComing = () =>
  loadsUnderWay > 0 || [...images.values()].some((image) => image.isLoading);

/** Whether an atlas or picture is missing because there was no connection. The game will request it again. */
export const isLost = (name: string) => lost.has(name);

/** Returns the file of an atlas or a single picture, if it is loaded. */
export const loadedImage = (name: string) => images.get(addressOf(name));

import { BufferImageSource, Spritesheet, Texture, type SpritesheetData } from 'pixi.js';
import { takeReadAhead } from './ahead';
import type { Component } from './component';
import { fetchBlob, fetchJson } from './files';
import { Pixels } from './pixels';
import { report } from './report';

/** How far a picture reaches over its face on each side, as a painted shadow does; in design pixels. */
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

/** `white` is there from the start: a plain face to be given any size and colour. */
const pictures = new Map<string, Texture>([['white', Texture.WHITE]]);
const paddings = new WeakMap<Texture, Padding>();

const SIZE = 64;
const standIn = (label: string, resource: Uint8Array) =>
  new Texture({ label, source: new BufferImageSource({ resource, width: SIZE, height: SIZE }) });

const VIOLET = [0x74, 0x40, 0xe0, 0xff];
const PINK = [0xff, 0x5c, 0xc8, 0xff];
/** A chessboard with fields of 16 pixels. */
const board = Array.from({ length: SIZE * SIZE }, (_, i) => (((i >> 4) ^ (i >> 10)) & 1 ? PINK : VIOLET));

/** Stands in for a missing picture: easy to see, and nothing else breaks. */
const missingPicture = standIn('missing', new Uint8Array(board.flat()));
/** Stands in for one that may be on its way. */
const comingPicture = standIn('coming', new Uint8Array(SIZE * SIZE * 4));

export const isStandIn = (picture: Texture | null) => picture === missingPicture || picture === comingPicture;

export const paddingOf = (picture: Texture) => paddings.get(picture) ?? NO_PADDING;

/** The size of a picture without what reaches over its face. */
export function faceOf(picture: Texture) {
  const { left, top, right, bottom } = paddingOf(picture);
  return { width: picture.width - left - right, height: picture.height - top - bottom };
}

/** Shows a picture by its name. */
interface Seeker extends Component {
  /** More pictures have come, or will not come: ask again. */
  seek(): void;
}

/** What is gone by then needs no picture any more, and must not stay for it. */
let seekers: WeakRef<Seeker>[] = [];
let loadsUnderWay = 0;
/** Atlases and single pictures that wait for the connection. */
const lost = new Set<string>();
/** Pictures that somebody has asked for and nobody brings: each is reported once. */
const missing = new Set<string>();
/** Atlases and single pictures that have not come, which explains all that is missing then. */
const failed = new Set<string>();

/**
 * The picture of that name from the atlases and pictures loaded so far. Who asks before it is there shows it once it
 * is. A missing one is reported once.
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

/** Those who have asked too early ask again when `load` is over. */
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

/** Loads something once, unless it fails. */
function once<T>(key: string, load: () => Promise<T>): Promise<T> {
  let loading = loads.get(key) as Promise<T> | undefined;
  if (!loading) {
    loads.set(key, (loading = load()));
    loading.catch(() => loads.delete(key));
  }
  return loading;
}

/** The files that have come, by their addresses. */
export const images = new Map<string, Pixels>();

/** A file named `...@2x` has two pixels for each design pixel. Its pixels may go again when nobody shows them. */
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

/** Loads a single picture and keeps it under `name`. */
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

/** Milliseconds before the next try. */
const PAUSES = [500, 1000, 2000, 4000, null];

/** A connection that is lost for a moment costs that moment, not the picture. */
async function persist(name: string) {
  for (const pause of PAUSES)
    try {
      await loadByName(name);
      lost.delete(name);
      return;
    } catch (error) {
      // So browsers call a lost connection. What the server lacks it will not have later.
      if (!(error instanceof TypeError)) throw error;
      lost.add(name);
      if (pause === null) throw error;
      await new Promise((done) => setTimeout(done, pause));
    }
}

/**
 * Loads pictures once, from below `Pictures/`: an atlas by its name, whose pictures are then found by theirs, or
 * a background as `Backgrounds/sky`, with its `@2x` if it has one. Asked for again, they come back if they have gone.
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

/** Some are on their way from the server, or come back to the graphics card. */
export const arePicturesComing = () =>
  loadsUnderWay > 0 || [...images.values()].some((image) => image.isLoading);

/** It did not come because there is no connection. It is asked for again. */
export const isLost = (name: string) => lost.has(name);

/** The file of an atlas or a single picture, once it has come. */
export const loadedImage = (name: string) => images.get(addressOf(name));

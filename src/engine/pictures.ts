import { BufferImageSource, Spritesheet, Texture, type SpritesheetData } from 'pixi.js';
import { takePreloadedPicture } from './startup';
import type { Component } from './component';
import { fetchPicture, fetchJson } from './files';
import { Pixels } from './pictureUploads';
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

/** All loaded pictures by name. `white` always exists: a plain area that can take any size and colour. */
const pictures = new Map<string, Texture>([['white', Texture.WHITE]]);
const paddings = new WeakMap<Texture, Padding>();

const SIZE = 64;
const createPlaceholder = (label: string, resource: Uint8Array) =>
  new Texture({ label, source: new BufferImageSource({ resource, width: SIZE, height: SIZE }) });

const VIOLET = [0x74, 0x40, 0xe0, 0xff];
const PINK = [0xff, 0x5c, 0xc8, 0xff];
/** Width of a square in the chequered pattern, in pixels. */
const SQUARE_SIZE = 16;
const chequeredPixels = Array.from({ length: SIZE * SIZE }, (_, index) => {
  const column = Math.floor((index % SIZE) / SQUARE_SIZE);
  const row = Math.floor(index / SIZE / SQUARE_SIZE);
  return (row + column) % 2 ? PINK : VIOLET;
});

/** Shown instead of a missing picture. It makes the mistake obvious while everything else keeps working. */
const missingPicture = createPlaceholder('missing', new Uint8Array(chequeredPixels.flat()));
/** A transparent picture, shown while the real one may still be loading. */
const pendingPicture = createPlaceholder('coming', new Uint8Array(SIZE * SIZE * 4));

export const isPlaceholder = (picture: Texture | null) =>
  picture === missingPicture || picture === pendingPicture;

export const getPadding = (picture: Texture) => paddings.get(picture) ?? NO_PADDING;

/** Returns a picture's size without its margins for shadows. */
export function getInnerSize(picture: Texture) {
  const { left, top, right, bottom } = getPadding(picture);
  return { width: picture.width - left - right, height: picture.height - top - bottom };
}

/** A component that looks up its picture by name. */
interface PictureUser extends Component {
  /** Called when a download has finished or failed. The component then looks up its picture again. */
  refreshPicture(): void;
}

/**
 * Components that are waiting for their picture. The references are weak so that destroyed components can be removed
 * from memory.
 */
let waitingUsers: WeakRef<PictureUser>[] = [];
let pendingLoads = 0;
/** Names of atlases and single pictures that could not be loaded because there was no connection. */
const unreachableNames = new Set<string>();
/** Names of pictures that were requested while nothing was loading them. Each is reported at most once. */
const missingNames = new Set<string>();
/**
 * Names of atlases and single pictures that failed to load. While there are any, missing pictures are not reported
 * separately.
 */
const failedNames = new Set<string>();

/**
 * Returns the picture with this name, or a placeholder if the picture is not loaded. `user` then looks the picture up
 * again after the next download. A missing picture is reported once.
 */
export function requestPicture(name: string, user: PictureUser): Texture {
  const picture = pictures.get(name);
  if (picture) return picture;
  waitingUsers.push(new WeakRef(user));
  const mayStillArrive = pendingLoads > 0 || unreachableNames.size > 0;
  if (mayStillArrive) return pendingPicture;
  reportMissingPicture(name);
  return missingPicture;
}

function reportMissingPicture(name: string) {
  if (!missingNames.has(name) && !failedNames.size) report.logProblem(`Missing picture: ${name}`);
  missingNames.add(name);
}

/** Waits for a download, then lets components with a missing picture look it up again. */
async function refreshPictureUsersAfter<T>(load: Promise<T>): Promise<T> {
  pendingLoads++;
  try {
    return await load;
  } finally {
    pendingLoads--;
    const references = waitingUsers;
    waitingUsers = [];
    for (const reference of references) {
      const user = reference.deref();
      if (user && !user.node.isDestroyed) user.refreshPicture();
    }
  }
}

const loads = new Map<string, Promise<unknown>>();

/** Calls `load` once per key and reuses its promise, unless loading fails. */
function loadOnce<T>(key: string, load: () => Promise<T>): Promise<T> {
  let loading = loads.get(key) as Promise<T> | undefined;
  if (!loading) {
    loading = load();
    loads.set(key, loading);
    loading.catch(() => loads.delete(key));
  }
  return loading;
}

/** Loaded picture files, by URL. */
export const pictureFiles = new Map<string, Pixels>();

/**
 * Loads a picture file. If its name ends in `@2x`, it has two pixels for each design pixel. Released pictures are
 * restored.
 */
export async function loadImage(url: string): Promise<Pixels> {
  const image = await loadOnce(url, async () => {
    const resolution = Number(/@([\d.]+)x/.exec(url)?.[1] ?? 1);
    const preloadedPicture = await takePreloadedPicture(url);
    const pixels = preloadedPicture
      ? new Pixels(preloadedPicture.file, preloadedPicture, resolution, preloadedPicture.texture)
      : await Pixels.decode(await fetchPicture(url), resolution);
    pictureFiles.set(url, pixels);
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
  return refreshPictureUsersAfter(load());
}

const FOLDER = 'Pictures/';
const isSinglePicture = (name: string) => name.includes('/');
const getPictureUrl = (name: string) => `${FOLDER}${name}${isSinglePicture(name) ? '' : '@2x'}.webp`;

async function loadAtlas(name: string) {
  const [atlas, source] = await Promise.all([
    fetchJson<Atlas>(`${FOLDER}${name}@2x.json`),
    loadImage(getPictureUrl(name)),
  ]);
  const atlasPictures = await new Spritesheet(new Texture({ source }), atlas).parse();
  for (const [pictureName, picture] of Object.entries(atlasPictures)) {
    const padding = atlas.frames[pictureName]?.padding;
    if (padding) paddings.set(picture, padding);
    pictures.set(pictureName, picture);
  }
}

const loadAtlasOrPicture = (name: string) =>
  isSinglePicture(name) ? loadPicture(getPictureUrl(name), name.replace(/@.*/, '')) : loadAtlas(name);

/** Milliseconds before each retry of a failed download. */
const RETRY_DELAYS = [500, 1000, 2000, 4000];

/** Loads an atlas or a single picture. Retries if the connection is briefly lost. */
async function loadWithRetries(name: string) {
  for (let retries = 0; ; retries++) {
    try {
      await loadAtlasOrPicture(name);
      unreachableNames.delete(name);
      return;
    } catch (error) {
      // Browsers report a lost connection as a `TypeError`. Other errors are permanent, for example if the file does
      // not exist on the server.
      const isConnectionLost = error instanceof TypeError;
      if (!isConnectionLost) throw error;
      unreachableNames.add(name);
      if (retries === RETRY_DELAYS.length) throw error;
      await new Promise((done) => setTimeout(done, RETRY_DELAYS[retries]));
    }
  }
}

/**
 * Loads pictures from the folder `Pictures/` on the first call. Later calls restore them if they were released. `name`
 * is an atlas or a single background such as `Backgrounds/sky`, with `@2x` if the file name has it.
 */
export async function loadPictures(name: string): Promise<void> {
  await loadOnce(name, () => refreshPictureUsersAfter(loadWithRetries(name))).catch((error: unknown) => {
    if (!failedNames.has(name)) report.logProblem(`Missing pictures: ${name}`, error);
    failedNames.add(name);
    throw error;
  });
  failedNames.delete(name);
  await getLoadedFile(name)?.load();
}

/** Whether pictures are being downloaded or restored to the graphics card. */
export const arePicturesLoading = () =>
  pendingLoads > 0 || [...pictureFiles.values()].some((image) => image.isLoading);

/** Whether an atlas or picture is missing because there was no connection. The game will request it again. */
export const isUnreachable = (name: string) => unreachableNames.has(name);

/** Returns the file of an atlas or single picture if it is loaded. */
export const getLoadedFile = (name: string) => pictureFiles.get(getPictureUrl(name));

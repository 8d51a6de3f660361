import type { SkeletonData } from '#engine/skeleton/data';
import { makeSkeleton } from '#engine/skeleton/skeleton';
import { LogUtil } from '../util/LogUtil';
import { loader2, type Loaded } from './VXLoader2';

type OnTaskEnd = ((address: string) => void) | null;

/** Returns the log text for a file that did not arrive or has invalid content. */
function describeFailure(error: unknown, name: string) {
  if (error instanceof SyntaxError) return 'There is error parse json';
  return `${error ? 'Load' : 'Parse'} ${name} Fail`;
}

/** Loaded resources by URL, path or name. They are never removed. */
export class VXResCache {
  readonly #resources = new Map<string, unknown>();

  isResReady = (key: string) => this.#resources.has(key);
  cacheRes = (key: string, resource: unknown) => void this.#resources.set(key, resource);
  getResByKey = (key: string) => this.#resources.get(key);

  // The same as `getResByKey`, but with the type that the caller expects.
  getImageByKey = (key: string) => this.getResByKey(key) as Loaded<'picture'> | undefined;
  getJsonByKey = <T extends object>(key: string) => this.getResByKey(key) as T | undefined;
  getTextByKey = (key: string) => this.getResByKey(key) as string | undefined;
  // Currently unused
  getSkeletonDataByKey = (key: string) => this.getResByKey(key) as SkeletonData | undefined;
}

/**
 * Downloads pictures, JSON files and text files into a cache. Downloads run in parallel and finish in any order. Each
 * download calls either the success or the failure callback with its URL. `_folder` and `_file` say where to save the
 * file, but have no effect: files are only kept in memory.
 */
export class VXLoader {
  readonly cache = new VXResCache();
  #onDone: OnTaskEnd = null;
  #onFail: OnTaskEnd = null;

  setOnTaskSuccCb(callback: OnTaskEnd) {
    this.#onDone = callback;
  }
  setOnTaskFailCb(callback: OnTaskEnd) {
    this.#onFail = callback;
  }

  createImageTask(address: string, _folder?: string, _file?: string) {
    this.#load(address, 'picture', 'Image');
  }
  createJsonTask(address: string, _folder?: string, _file?: string) {
    this.#load(address, 'json', 'Json');
  }
  createTextTask(address: string, _folder?: string, _file?: string) {
    this.#load(address, 'text', 'Text');
  }

  /**
   * Creates a skeleton animation from three files that have already been loaded. A `Skeleton` can then play it by its
   * name.
   */
  createSkeletonTask({ name, image, json, atlas }: Record<'name' | 'image' | 'json' | 'atlas', string>) {
    const { cache } = this;
    const file = cache.getJsonByKey(json);
    const text = cache.getTextByKey(atlas);
    const picture = cache.getImageByKey(image);
    const fail = (error?: unknown) => LogUtil.err('VXLoader', `Failed to load skeleton ${name}`, error);
    if (!file || !text || !picture) return fail();
    makeSkeleton(name, file, text, picture).then((data) => cache.cacheRes(name, data), fail);
  }

  getResWithUrl(address: string) {
    return this.cache.getResByKey(address);
  }

  #load(address: string, kind: 'picture' | 'json' | 'text', name: string) {
    loader2.load(address, kind, (error, resource) => {
      const isGood = !error && (kind !== 'json' || typeof resource === 'object');
      if (isGood) {
        this.cache.cacheRes(address, resource);
        LogUtil.debug('VXLoader', `Load ${name} Succ ${address}`);
        this.#onDone?.(address);
      } else {
        LogUtil.err('VXLoader', `${describeFailure(error, name)} ${address}`, error);
        this.#onFail?.(address);
      }
    });
  }
}

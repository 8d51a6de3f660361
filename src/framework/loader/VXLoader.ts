import type { SkeletonData } from '#engine/skeleton/data';
import { makeSkeleton } from '#engine/skeleton/skeleton';
import { LogUtil } from '../util/LogUtil';
import { loader2, type Loaded } from './VXLoader2';

type Done = ((address: string) => void) | null;

/** Whether it has not come, or came as something else. */
function explain(error: unknown, name: string) {
  if (error instanceof SyntaxError) return 'There is error parse json';
  return `${error ? 'Load' : 'Parse'} ${name} Fail`;
}

/** What was loaded, by address, path or name. It only grows. */
export class VXResCache {
  readonly #resources = new Map<string, unknown>();

  isResReady = (key: string) => this.#resources.has(key);
  cacheRes = (key: string, resource: unknown) => void this.#resources.set(key, resource);
  getResByKey = (key: string) => this.#resources.get(key);

  // The same, by what the caller knows it to be
  getImageByKey = (key: string) => this.getResByKey(key) as Loaded<'picture'> | undefined;
  getJsonByKey = <T extends object>(key: string) => this.getResByKey(key) as T | undefined;
  getTextByKey = (key: string) => this.getResByKey(key) as string | undefined;
  // Unused today
  getSkeletonDataByKey = (key: string) => this.getResByKey(key) as SkeletonData | undefined;
}

/**
 * Brings pictures, records and texts from the web into a cache. Each task ends in one of two callbacks with its
 * address; tasks run side by side and end in any order. Pages have no folder of their own to load into, so a folder
 * given by the caller changes nothing here.
 */
export class VXLoader {
  readonly cache = new VXResCache();
  #onDone: Done = null;
  #onFail: Done = null;

  setOnTaskSuccCb(callback: Done) {
    this.#onDone = callback;
  }
  setOnTaskFailCb(callback: Done) {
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

  /** Of three files that were loaded before. A `Skeleton` then plays it by its name. */
  createSkeletonTask({ name, image, json, atlas }: Record<'name' | 'image' | 'json' | 'atlas', string>) {
    const { cache } = this;
    const file = cache.getJsonByKey(json);
    const text = cache.getTextByKey(atlas);
    const picture = cache.getImageByKey(image);
    const fail = (error?: unknown) => LogUtil.err('VXLoader', `Load Skeleton Fail ${name}`, error);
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
        LogUtil.err('VXLoader', `${explain(error, name)} ${address}`, error);
        this.#onFail?.(address);
      }
    });
  }
}

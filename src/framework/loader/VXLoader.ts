import { makeSkeleton } from '#engine/skeleton/skeleton';
import { LogUtil } from '../util/LogUtil';
import { loader2 } from './VXLoader2';

type Done = ((address: string) => void) | null;

/** What was loaded, by address, path or name. It only grows. */
export class VXResCache {
  readonly #resources = new Map<string, unknown>();

  isResReady = (key: string) => this.#resources.has(key);
  cacheRes = (key: string, resource: unknown) => void this.#resources.set(key, resource);
  getResByKey = (key: string) => this.#resources.get(key);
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
    const [picture, file, text] = [image, json, atlas].map((address) => this.getResWithUrl(address));
    makeSkeleton(name, file as never, text as never, picture as never).then(
      (skeleton) => this.cache.cacheRes(name, skeleton),
      (error: unknown) => LogUtil.err('VXLoader', `Load Skeleton Fail ${name}`, error),
    );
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
        LogUtil.err('VXLoader', `Load ${name} Fail ${address}`, error);
        this.#onFail?.(address);
      }
    });
  }
}

/** Loads one picture ahead. It calls back in any case: the sign to go on, not one of success. */
export class ResLoader {
  load(address: string, done: (address: string) => void) {
    loader2.load(address, 'picture', (error) => {
      if (error) LogUtil.err('ResLoader', `Load Image Fail ${address}`, error);
      done(address);
    });
  }
}

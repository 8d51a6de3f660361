import type { SkeletonData } from '#engine/skeleton/data';
import { registerSkeleton } from '#engine/skeleton/skeleton';
import { LogUtil } from '../util/LogUtil';
import { loader2, type Loaded } from './VXLoader2';

type OnTaskEnd = ((url: string) => void) | null;

/** Returns the log text for a file that did not arrive or has invalid content. */
function describeFailure(error: unknown, fileType: string) {
  if (error instanceof SyntaxError) return 'There is error parse json';
  return `${error ? 'Load' : 'Parse'} ${fileType} Fail`;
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
 * file, but have no effect, because files are kept only in memory.
 */
export class VXLoader {
  readonly cache = new VXResCache();
  #onSuccess: OnTaskEnd = null;
  #onFailure: OnTaskEnd = null;

  setOnTaskSuccCb(callback: OnTaskEnd) {
    this.#onSuccess = callback;
  }
  setOnTaskFailCb(callback: OnTaskEnd) {
    this.#onFailure = callback;
  }

  createImageTask(url: string, _folder?: string, _file?: string) {
    this.#load(url, 'picture', 'Image');
  }
  createJsonTask(url: string, _folder?: string, _file?: string) {
    this.#load(url, 'json', 'Json');
  }
  createTextTask(url: string, _folder?: string, _file?: string) {
    this.#load(url, 'text', 'Text');
  }

  /**
   * Creates a skeleton animation from three files that have already been loaded. A `Skeleton` can then play it by its
   * name.
   */
  createSkeletonTask({ name, image, json, atlas }: Record<'name' | 'image' | 'json' | 'atlas', string>) {
    const { cache } = this;
    const skeletonJson = cache.getJsonByKey(json);
    const atlasText = cache.getTextByKey(atlas);
    const picture = cache.getImageByKey(image);
    const logFailure = (error?: unknown) => LogUtil.err('VXLoader', `Failed to load skeleton ${name}`, error);
    if (!skeletonJson || !atlasText || !picture) return logFailure();
    registerSkeleton(name, skeletonJson, atlasText, picture).then(
      (data) => cache.cacheRes(name, data),
      logFailure,
    );
  }

  getResWithUrl(url: string) {
    return this.cache.getResByKey(url);
  }

  #load(url: string, kind: 'picture' | 'json' | 'text', fileTypeInLog: string) {
    loader2.load(url, kind, (error, resource) => {
      const isValid = !error && (kind !== 'json' || typeof resource === 'object');
      if (isValid) {
        this.cache.cacheRes(url, resource);
        LogUtil.debug('VXLoader', `Load ${fileTypeInLog} Succ ${url}`);
        this.#onSuccess?.(url);
      } else {
        LogUtil.err('VXLoader', `${describeFailure(error, fileTypeInLog)} ${url}`, error);
        this.#onFailure?.(url);
      }
    });
  }
}

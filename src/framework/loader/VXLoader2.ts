import { fetchJson, fetchText } from '#engine/files';
import { loadPicture } from '#engine/pictures';
import { buildAhead } from '#engine/prefab';
import { loadPrefab } from '#engine/prefabFiles';
import { LogUtil } from '../util/LogUtil';

/**
 * Loads a prefab. If the prefab takes a long time to build, it is also built in advance so that it opens without a
 * pause.
 */
async function loadPreparedPrefab(path: string) {
  const prefab = await loadPrefab(path);
  return prefab.buildInSteps ? buildAhead(prefab) : prefab;
}

/** The function that loads each kind of resource. */
const LOADERS = {
  prefab: loadPreparedPrefab,
  picture: (path: string) => loadPicture(path),
  json: (path: string) => fetchJson<unknown>(path),
  text: (path: string) => fetchText(path),
};

type Kind = keyof typeof LOADERS;
export type Loaded<K extends Kind> = Awaited<ReturnType<(typeof LOADERS)[K]>>;
type Done<K extends Kind> = (error: unknown, asset: Loaded<K> | null) => void;

/** Loads resources by path or URL. `load` never throws, and always calls `done` asynchronously. */
export class VXLoader2 {
  /** Number of resources that are being loaded. */
  loadCount = 0;
  /**
   * Called whenever a resource has loaded or failed. Both counts restart from 0 once all previous loads are complete.
   */
  onProgress: ((completed: number, total: number, pathOrUrl: string) => void) | null = null;
  #total = 0;

  load<K extends Kind>(pathOrUrl: string, kind: K, done: Done<K>) {
    if (this.loadCount === 0) this.#total = 0;
    this.loadCount++;
    this.#total++;
    const onEnd = (error: unknown, asset: Loaded<K> | null) => {
      this.loadCount--;
      this.onProgress?.(this.#total - this.loadCount, this.#total, pathOrUrl);
      done(error, asset);
    };
    (LOADERS[kind](pathOrUrl) as Promise<Loaded<K>>)
      .then(
        (asset) => onEnd(null, asset),
        (error: unknown) => onEnd(error, null),
      )
      .catch((error: unknown) =>
        LogUtil.err('VXLoader2', `A callback waiting for ${pathOrUrl} failed`, error),
      );
  }

  /** The same as `load`, for paths within the game's own resources. */
  loadRes<K extends Kind>(path: string, kind: K, done: Done<K>) {
    this.load(path, kind, done);
  }
}

export const loader2 = new VXLoader2();

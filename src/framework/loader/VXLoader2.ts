import { fetchJson, fetchText } from '#engine/files';
import { loadPicture } from '#engine/pictures';
import { buildAhead } from '#engine/prefab';
import { loadPrefab } from '#engine/prefabFiles';
import { LogUtil } from '../util/LogUtil';

/** Loads a prefab. If building it takes long, it is also built in advance, so that it opens without a pause. */
async function loadPreparedPrefab(path: string) {
  const build = await loadPrefab(path);
  return build.inParts ? buildAhead(build) : build;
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

/** Loads resources by path or address. `load` never throws, and always calls `done` later and not during the call. */
export class VXLoader2 {
  /** Number of resources that are being loaded. */
  loadCount = 0;
  /** Called whenever a resource has loaded or failed. Both numbers start again when all previous loads are complete. */
  onProgress: ((completed: number, total: number, address: string) => void) | null = null;
  #total = 0;

  load<K extends Kind>(address: string, kind: K, done: Done<K>) {
    this.#total = this.loadCount++ ? this.#total + 1 : 1;
    const answer = (error: unknown, asset: Loaded<K> | null) => {
      this.loadCount--;
      this.onProgress?.(this.#total - this.loadCount, this.#total, address);
      done(error, asset);
    };
    (LOADERS[kind](address) as Promise<Loaded<K>>)
      .then(
        (asset) => answer(null, asset),
        (error: unknown) => answer(error, null),
      )
      .catch((error: unknown) => LogUtil.err('VXLoader2', `What waited for ${address} failed`, error));
  }

  /** The same as `load`, for paths below the game's own resources. */
  loadRes<K extends Kind>(path: string, kind: K, done: Done<K>) {
    this.load(path, kind, done);
  }
}

export const loader2 = new VXLoader2();

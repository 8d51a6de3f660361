import { runtime } from '#data/Config';
import { loadPhoto, type Photo } from '#engine/photo';
import { LocalStorage } from '#framework/util/LocalStorage';

const pendingLoads = new Map<string, Promise<Photo>>();

/** Loads a photo only once if several callers request it at the same time, and caches it for `userId`. */
export function loadUserPhoto(address: string, userId: string): Promise<Photo> {
  let load = pendingLoads.get(address);
  if (!load) {
    load = loadPhoto(address).finally(() => pendingLoads.delete(address));
    pendingLoads.set(address, load);
  }
  return load.then((photo) => {
    // Apps store photos as files instead.
    if (runtime.isBrowser && userId) LocalStorage.cacheHeadIcon(userId, photo);
    return photo;
  });
}

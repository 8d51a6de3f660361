import { runtime } from '#data/Config';
import { loadPhoto, type Photo } from '#engine/photo';
import { LocalStorage } from '#framework/util/LocalStorage';

const pendingLoads = new Map<string, Promise<Photo>>();

/** Loads a photo only once if several callers request it at the same time, and caches it for `userId`. */
export function loadUserPhoto(photoUrl: string, userId: string): Promise<Photo> {
  let pendingLoad = pendingLoads.get(photoUrl);
  if (!pendingLoad) {
    pendingLoad = loadPhoto(photoUrl).finally(() => pendingLoads.delete(photoUrl));
    pendingLoads.set(photoUrl, pendingLoad);
  }
  return pendingLoad.then((photo) => {
    // Apps store photos as files instead.
    if (runtime.isBrowser && userId) LocalStorage.cacheHeadIcon(userId, photo);
    return photo;
  });
}

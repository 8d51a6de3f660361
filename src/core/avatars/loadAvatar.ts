import { runtime } from '#data/Config';
import { loadPhoto, type Photo } from '#engine/photo';
import { LocalStorage } from '#framework/util/LocalStorage';

const underWay = new Map<string, Promise<Photo>>();

/** Loads a photo once for all callers that request it at the same time, and caches it for `userId`. */
export function loadAvatar(address: string, userId: string): Promise<Photo> {
  let load = underWay.get(address);
  if (!load) {
    load = loadPhoto(address).finally(() => underWay.delete(address));
    underWay.set(address, load);
  }
  return load.then((photo) => {
    // Apps store photos as files instead.
    if (runtime.isBrowser && userId) LocalStorage.cacheHeadIcon(userId, photo);
    return photo;
  });
}

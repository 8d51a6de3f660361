import { runtime } from '#data/Config';
import { loadPhoto, type Photo } from '#engine/photo';
import { LocalStorage } from '#framework/util/LocalStorage';

const underWay = new Map<string, Promise<Photo>>();

/** Brings a picture once for all who ask, and keeps it for `userId`. */
export function loadAvatar(address: string, userId: string): Promise<Photo> {
  let load = underWay.get(address);
  if (!load) {
    load = loadPhoto(address).finally(() => underWay.delete(address));
    underWay.set(address, load);
  }
  return load.then((photo) => {
    // The apps have files for it.
    if (runtime.isBrowser && userId) LocalStorage.cacheHeadIcon(userId, photo);
    return photo;
  });
}

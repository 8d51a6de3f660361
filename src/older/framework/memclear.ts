import { releaseUnusedPictures } from '#engine/releasePictures';
import { loader2 } from '#framework/loader/VXLoader2';

/** Releases all unused pictures. Does nothing while something is loading. */
export function startClean() {
  if (!loader2.loadCount) releaseUnusedPictures(1);
}

import { releaseUnusedPictures } from '#engine/releasePictures';
import { loader2 } from '#framework/loader/VXLoader2';

/** Releases all pictures that are not in use. Does nothing while something is loading. */
export function startClean() {
  if (!loader2.loadCount) releaseUnusedPictures(1);
}

import { releaseAfter } from '#engine/release';
import { loader2 } from '#framework/loader/VXLoader2';

/** Lets go at once of all pictures that nothing shows. While something loads it does nothing. */
export function startClean() {
  if (!loader2.loadCount) releaseAfter(1);
}

import type { NativeLayer } from './NativeLayer';

declare global {
  /** The name by which native code knows the place. */
  var vx: NativeLayer | undefined;
}

/** The objects that the apps' own code hangs on the page before the game starts. A browser has none of them. */
export const native = (globalThis.vx ??= {});

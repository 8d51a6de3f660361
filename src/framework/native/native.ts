import type { NativeLayer } from './NativeLayer';

declare global {
  /** Global name that the native code uses. */
  var vx: NativeLayer | undefined;
}

/** Objects that the apps' native code provides before the game starts. Empty in browsers. */
export const native = (globalThis.vx ??= {});

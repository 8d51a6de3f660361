import type { NativeLayer } from './NativeLayer';

declare global {
  /** Set by the apps' native code. The game uses the same object under the name `native`. */
  var vx: NativeLayer | undefined;
}

/** Objects that the apps' native code provides before the game starts. Empty in browsers. */
export const native = (globalThis.vx ??= {});

/** The objects that the apps' own code hangs on the page before the game starts. A browser has none of them. */
export interface NativeLayer {
  DeviceUtil?: {
    getUUID(): string;
    getDeviceDetail?(): string;
    putCrashReportUserData?(key: string, value: string): void;
  };
}

declare global {
  /** The name by which native code knows the place. */
  var vx: NativeLayer | undefined;
}

export const native = (globalThis.vx ??= {});

/**
 * The objects that an app's own native layer places in the page before the game starts. A browser has none of them.
 */
export interface NativeLayer {
  DeviceUtil?: {
    getUUID(): string;
    getDeviceDetail?(): string;
    putCrashReportUserData?(key: string, value: string): void;
  };
}

export const native: NativeLayer = {};

/**
 * Settings that differ between builds, for example for another store. They are not constants, because tests change
 * them.
 */
export const AppConfig = {
  CATAPULT: true,
  AMAZON: false,
  AMAZONE_SANDBOX: false,
  APPSFLYER_ENBALE: true,
  /** Whether pictures of the dealers in other card games come from a remote folder. */
  APP_RES_DOWN: false,
  /** For recording videos: amounts are shown a thousand times as large, and players can get invented names. */
  VIDEO_RECORD: false,
  /** For development without a server: the game neither connects nor sends anything. */
  MODE_DEVELOP_LOCAL: false,
  TEST_SINGLE: false,

  // Currently unused
  DESIGN_WIDTH: 1136,
  DESIGN_HEIGHT: 640,
  roundCount: 0,
  maxRound: 0,
};

export const PLATFORM_WIN32 = 1;
export const PLATFORM_IOS = 2;
export const PLATFORM_ANDROID = 3;
export const PLATFORM_WEB = 4;
export const PLATFORM_AMAZON = 8;
export const PLATFORM_CATAPULT = 13;
// Currently unused
export const PLATFORM_INSTANT_WEB = 9;
export const PLATFORM_INSTANT_IOS = 10;
export const PLATFORM_INSTANT_ANDROID = 11;

export type OperatingSystem = 'Browser' | 'Android' | 'iOS' | 'Native';

/** The environment in which the client runs. It is set once at the start; tests change it as needed. */
export const runtime = {
  os: 'Browser' as OperatingSystem,
  /** Whether the game runs as an instant game inside the social network. */
  isInstantGame: false,
  /**
   * Whether skeleton animations are too slow, because there is no graphics card. So far the engine always needs one.
   */
  needDisableEffect: false,
  get isBrowser() {
    return runtime.os === 'Browser';
  },
  /** Whether the device is an iPhone or iPad, in the app or in a browser. */
  get isIOS() {
    return runtime.os === 'iOS' || (runtime.isBrowser && /iPhone|iPad|iPod/.test(navigator.userAgent));
  },
};

/** Returns the platform code. Apps for Amazon and Catappult have the same code on all devices. */
function getPlatformCode() {
  if (runtime.isBrowser) return PLATFORM_WEB;
  if (AppConfig.AMAZON) return PLATFORM_AMAZON;
  if (AppConfig.CATAPULT) return PLATFORM_CATAPULT;
  return { Android: PLATFORM_ANDROID, iOS: PLATFORM_IOS, Native: PLATFORM_WIN32, Browser: PLATFORM_WEB }[
    runtime.os
  ];
}

/** Identifies the client at each login. In the apps, the game core sets the version of the app. */
export const Client = {
  appVersion: 'V1.0.4',
  get Platform() {
    return getPlatformCode();
  },
  get Version() {
    return runtime.isBrowser ? 'H1.1.4' : Client.appVersion;
  },
  set Version(version: string) {
    Client.appVersion = version;
  },
  Release: 53,
};

/**
 * The switches of this build. Another store or purpose differs only here. They are a record and not constants, so
 * that tests may try the other builds as well.
 */
export const AppConfig = {
  CATAPULT: true,
  AMAZON: false,
  AMAZONE_SANDBOX: false,
  APPSFLYER_ENBALE: true,
  /** Pictures of dealers and emoji come from a remote folder. */
  APP_RES_DOWN: false,
  /** For recording videos: all amounts show a thousand times as much. */
  VIDEO_RECORD: false,
  /** No server: nothing connects or sends. */
  MODE_DEVELOP_LOCAL: false,
  TEST_SINGLE: false,

  // Unused today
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
// Unused today
export const PLATFORM_INSTANT_WEB = 9;
export const PLATFORM_INSTANT_IOS = 10;
export const PLATFORM_INSTANT_ANDROID = 11;

export type OperatingSystem = 'Browser' | 'Android' | 'iOS' | 'Native';

/** Where the client runs. Said once at start; tests say it as they need it. */
export const runtime = {
  os: 'Browser' as OperatingSystem,
  /** Inside the social network's host for instant games. */
  isInstantGame: false,
  /** Skeletons are too slow without a graphics card. So far the engine draws only with one. */
  needDisableEffect: false,
  get isBrowser() {
    return runtime.os === 'Browser';
  },
  /** An iPhone or iPad, in the app or in a browser. */
  get isIOS() {
    return runtime.os === 'iOS' || (runtime.isBrowser && /iPhone|iPad|iPod/.test(navigator.userAgent));
  },
};

/** The store builds come before the device: they are told apart by their platform code. */
function platform() {
  if (runtime.isBrowser) return PLATFORM_WEB;
  if (AppConfig.AMAZON) return PLATFORM_AMAZON;
  if (AppConfig.CATAPULT) return PLATFORM_CATAPULT;
  return { Android: PLATFORM_ANDROID, iOS: PLATFORM_IOS, Native: PLATFORM_WIN32, Browser: PLATFORM_WEB }[
    runtime.os
  ];
}

/** Names the running client in every login. In the apps the hub puts in their own version. */
export const Client = {
  appVersion: 'V1.0.4',
  get Platform() {
    return platform();
  },
  get Version() {
    return runtime.isBrowser ? 'H1.1.4' : Client.appVersion;
  },
  set Version(version: string) {
    Client.appVersion = version;
  },
  Release: 53,
};

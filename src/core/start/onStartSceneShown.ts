import { callAndroid, callIOS } from '#framework/native/callNative';
import { native } from '#framework/native/native';
import { LocalStorage } from '#framework/util/LocalStorage';
import { IFBAnalytics } from '#platform/analytics/IFBAnalytics';

const { IS_FIRST_LAUNCH } = LocalStorage.keys;

/** Called when the start screen is visible. Hides the splash screen of the apps, and reports the very first start. */
export function onStartSceneShown() {
  callAndroid('com/vornix/utils/DeviceUtil', 'firstSceneLoaded');
  callAndroid('com/vornix/MainActivity', 'hideSplash');
  native.SplashHelper?.hideSplash();
  if (LocalStorage.getLocalData(IS_FIRST_LAUNCH) === null) {
    IFBAnalytics.logUserEvent(IFBAnalytics.keys.IS_FIRST_LAUNCH);
    LocalStorage.saveLocalData(IS_FIRST_LAUNCH, true);
  }
  // Asks the player whether ads may track them.
  callIOS('DeviceUtil', 'requestTrackingAuthorization');
  callIOS('IronSrcAdsProxy', 'initIronSourceSdk');
}

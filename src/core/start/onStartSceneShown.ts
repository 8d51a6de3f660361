import { callAndroid, callIOS } from '#framework/native/callNative';
import { native } from '#framework/native/native';
import { LocalStorage } from '#framework/util/LocalStorage';
import { IFBAnalytics } from '#platform/analytics/IFBAnalytics';

const { IS_FIRST_LAUNCH } = LocalStorage.keys;

/** Called when the start screen becomes visible. Hides the app's splash screen, and reports the very first start. */
export function onStartSceneShown() {
  callAndroid('com/vornix/utils/DeviceUtil', 'firstSceneLoaded');
  callAndroid('com/vornix/MainActivity', 'hideSplash');
  native.SplashHelper?.hideSplash();
  if (LocalStorage.getLocalData(IS_FIRST_LAUNCH) === null) {
    IFBAnalytics.logUserEvent(IFBAnalytics.keys.IS_FIRST_LAUNCH);
    LocalStorage.saveLocalData(IS_FIRST_LAUNCH, true);
  }
  // Request tracking permission for ads.
  callIOS('DeviceUtil', 'requestTrackingAuthorization');
  callIOS('IronSrcAdsProxy', 'initIronSourceSdk');
}

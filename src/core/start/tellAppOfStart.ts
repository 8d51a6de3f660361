import { callAndroid, callIOS } from '#framework/native/callNative';
import { native } from '#framework/native/native';
import { LocalStorage } from '#framework/util/LocalStorage';
import { IFBAnalytics } from '#platform/analytics/IFBAnalytics';

const { IS_FIRST_LAUNCH } = LocalStorage.keys;

/** The start screen can be seen: the apps take their own picture away, and the first start of all is counted. */
export function tellAppOfStart() {
  callAndroid('com/vornix/utils/DeviceUtil', 'firstSceneLoaded');
  callAndroid('com/vornix/MainActivity', 'hideSplash');
  native.SplashHelper?.hideSplash();
  if (LocalStorage.getLocalData(IS_FIRST_LAUNCH) === null) {
    IFBAnalytics.logUserEvent(IFBAnalytics.keys.IS_FIRST_LAUNCH);
    LocalStorage.saveLocalData(IS_FIRST_LAUNCH, true);
  }
  // The ads ask whether they may follow the player.
  callIOS('DeviceUtil', 'requestTrackingAuthorization');
  callIOS('IronSrcAdsProxy', 'initIronSourceSdk');
}

import { settings } from '#data/settings';
import { callAndroid, callIOS } from '#framework/native/callNative';

const DEVICE_UTIL = 'com/vornix/utils/DeviceUtil';

/** Opens the app's page in its store. */
export function openMarket() {
  callAndroid(DEVICE_UTIL, 'openMarket');
  callIOS('DeviceUtil', 'openMarket');
}

/** Opens the page where players review the app. */
export function openComment() {
  callAndroid(DEVICE_UTIL, 'openMarket');
  callIOS('DeviceUtil', 'openComment');
}

/** Opens the store page of the developer's other card game. */
export function openSpadesPage() {
  const { android, ios } = settings.otherGame;
  if (android) callAndroid(DEVICE_UTIL, 'openStorePage', android);
  if (ios) callIOS('DeviceUtil', 'openStorePage:', ios);
}

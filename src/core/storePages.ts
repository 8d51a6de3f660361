import { settings } from '#data/settings';
import { callAndroid, callIOS } from '#framework/native/callNative';

const DEVICE = 'com/vornix/utils/DeviceUtil';

/** The app's own page in its store. */
export function openMarket() {
  callAndroid(DEVICE, 'openMarket');
  callIOS('DeviceUtil', 'openMarket');
}

/** Where players review the app. */
export function openComment() {
  callAndroid(DEVICE, 'openMarket');
  callIOS('DeviceUtil', 'openComment');
}

/** The maker's other card game. */
export function openSpadesPage() {
  const { android, ios } = settings.otherGame;
  if (android) callAndroid(DEVICE, 'openStorePage', android);
  if (ios) callIOS('DeviceUtil', 'openStorePage:', ios);
}

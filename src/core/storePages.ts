import { settings } from '#data/settings';
import { callAndroid, callIOS } from '#framework/native/callNative';

const DEVICE = 'com/vornix/utils/DeviceUtil';

/** Opens the app's page in its store. */
export function openMarket() {
  callAndroid(DEVICE, 'openMarket');
  callIOS('DeviceUtil', 'openMarket');
}

/** Opens the page where players review the app. */
export function openComment() {
  callAndroid(DEVICE, 'openMarket');
  callIOS('DeviceUtil', 'openComment');
}

/** Opens the store page of the developer's other card game. */
export function openSpadesPage() {
  const { android, ios } = settings.otherGame;
  if (android) callAndroid(DEVICE, 'openStorePage', android);
  if (ios) callIOS('DeviceUtil', 'openStorePage:', ios);
}

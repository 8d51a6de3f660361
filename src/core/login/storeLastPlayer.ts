import { OWN_PHOTO } from '#data/avatars';
import { callAndroid, callIOS } from '#framework/native/callNative';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';

const { OFFLINE_USER_ID, OFFLINE_USER_NAME, OFFLINE_USER_ICON, OFFLINE_USER_FACEBOOK_ID } = LocalStorage.keys;

/** Stores the player's id, name and picture for later training games, which can be played without a login. */
export function storeLastPlayer(loginType: string) {
  const player = ITarvel.getCurPlayer();
  if (!player) return;
  const { userId, fbProfile, strTRName, strIconID } = player;
  callAndroid('com/vornix/utils/DeviceUtil', 'setCrashReportUserId', userId);
  callIOS('DeviceUtil', 'setCrashReportUserId:', userId);
  LocalStorage.saveLocalData(OFFLINE_USER_ID, userId);
  const isSocial = loginType === 'facebook';
  // This login has no profile from the social network, so training games keep the name and picture stored earlier.
  if (loginType === 'apple' || (isSocial && !fbProfile.strFBID)) return;
  LocalStorage.saveLocalData(OFFLINE_USER_FACEBOOK_ID, isSocial ? fbProfile.strFBID : '');
  LocalStorage.saveLocalData(OFFLINE_USER_NAME, isSocial ? fbProfile.strFBName : strTRName);
  LocalStorage.saveLocalData(OFFLINE_USER_ICON, isSocial ? OWN_PHOTO : strIconID);
}

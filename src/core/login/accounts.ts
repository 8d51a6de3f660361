import { Client, runtime } from '#data/Config';
import type { SocialProfile } from '#framework/upperLayers';
import { CommonUtil } from '#framework/util/CommonUtil';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { C2S_Login } from '#network/protocol/generated/requests';
import { IAFAnalytics } from '#platform/analytics/IAFAnalytics';
import type { AppleAccount } from '#platform/bridge/njb';
import { getAppId } from '#platform/social/FBAppConfig';
import type { GameCore } from '../GameCore';

/** Login data for a guest, or for a player with a social network or Apple account. */
export interface Account {
  /**
   * The player's social network or Apple id. If it is empty, as for guests, the server recognises the player by their
   * device.
   */
  readonly userName: string;
  readonly profile: SocialProfile | null;
  readonly login: C2S_Login;
}

const getCommonLoginData = ({ deviceId, deviceModel }: GameCore) => ({
  isaccount: true,
  deviceid: deviceId,
  platform: Client.Platform,
  version: Client.Version,
  release: Client.Release,
  registerInfo: IAFAnalytics.getAFOpenRef(),
  source: IAFAnalytics.getAFInstallRef(),
  appid: getAppId() || null,
  device: deviceModel,
});

/** Returns the ids of players who have used this device, taken from the storage keys of their game counts. */
const getEarlierUserIds = () =>
  LocalStorage.findKeySuffixes(LocalStorage.keys.GAME_BET_COUNT)
    .map((id) => Number.parseInt(id, 10))
    .filter((id) => id > 0);

export function createGuestAccount(gameCore: GameCore): Account {
  const ids = runtime.isIOS ? getEarlierUserIds() : [];
  const login = { ...getCommonLoginData(gameCore), type: 'guest', displayname: 'test1', email: '' };
  return { userName: '', profile: null, login: ids.length ? { ...login, ids } : login };
}

/**
 * Returns an account for a social network login. If `profile` is null, the network has not identified the player, but
 * they can still play.
 */
export function createSocialAccount(gameCore: GameCore, profile: SocialProfile | null): Account {
  const login = { ...getCommonLoginData(gameCore), type: 'facebook' };
  if (!profile) return { userName: '', profile, login: { ...login, email: '' } };
  const { id, name, first_name, email } = profile;
  return { userName: id, profile, login: { ...login, displayname: first_name || name, email } };
}

export function createAppleAccount(gameCore: GameCore, { userID, givenName, email }: AppleAccount): Account {
  const login = {
    ...getCommonLoginData(gameCore),
    type: 'apple',
    // For Apple accounts, the server expects the device's current id, not the one stored at the first start. Apps also
    // send the version of the game's files.
    deviceid: CommonUtil.getDeviceId(),
    version: runtime.isBrowser ? Client.Version : gameCore.hotfixVersion,
    displayname: givenName,
    email,
  };
  return { userName: userID, profile: null, login };
}

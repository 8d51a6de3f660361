import { Client, runtime } from '#data/Config';
import type { SocialProfile } from '#framework/upperLayers';
import { CommonUtil } from '#framework/util/CommonUtil';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { C2S_Login } from '#network/protocol/generated/requests';
import { IAFAnalytics } from '#platform/analytics/IAFAnalytics';
import type { AppleAccount } from '#platform/bridge/njb';
import { getAppId } from '#platform/social/FBAppConfig';
import type { GameCore } from '../GameCore';

/** As whom the player logs in. */
export interface Account {
  /** His id at the network that vouches for him. Without one the server knows him by his device. */
  readonly userName: string;
  readonly profile: SocialProfile | null;
  readonly login: C2S_Login;
}

const common = ({ deviceId, deviceModel }: GameCore) => ({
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

/** Who has played on this device: their games are counted under their ids. */
const earlierUsers = () =>
  LocalStorage.endingsOf(LocalStorage.keys.GAME_BET_COUNT)
    .map((id) => Number.parseInt(id, 10))
    .filter((id) => id > 0);

export function guestAccount(gameCore: GameCore): Account {
  const ids = runtime.isIOS ? earlierUsers() : [];
  const login = { ...common(gameCore), type: 'guest', displayname: 'test1', email: '' };
  return { userName: '', profile: null, login: ids.length ? { ...login, ids } : login };
}

/** Without a profile the network did not say who he is, and he plays all the same. */
export function socialAccount(gameCore: GameCore, profile: SocialProfile | null): Account {
  const login = { ...common(gameCore), type: 'facebook' };
  if (!profile) return { userName: '', profile, login: { ...login, email: '' } };
  const { id, name, first_name, email } = profile;
  return { userName: id, profile, login: { ...login, displayname: first_name || name, email } };
}

export function appleAccount(gameCore: GameCore, { userID, givenName, email }: AppleAccount): Account {
  const login = {
    ...common(gameCore),
    type: 'apple',
    // The server knows Apple's players by these.
    deviceid: CommonUtil.getDeviceId(),
    version: runtime.isBrowser ? Client.Version : gameCore.hotfixVersion,
    displayname: givenName,
    email,
  };
  return { userName: userID, profile: null, login };
}

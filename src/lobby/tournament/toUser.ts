import { TarvelUser } from '#model/TarvelUser';
import type { S2C_Gin_Tour_UserInfo } from '#network/protocol/generated/messages';

/** Somebody in a tournament, as all views know players. */
export function toUser(info: S2C_Gin_Tour_UserInfo): TarvelUser {
  const user = new TarvelUser();
  user.initWithUserinfoData(info);
  return user;
}

import { TarvelUser } from '#model/TarvelUser';

/** Creates a user for samples. `icon` is the avatar's number. */
export function createSampleUser(name: string, icon: number, profile: Partial<TarvelUser['trProfile']> = {}) {
  const user = new TarvelUser();
  Object.assign(user.trProfile, { strTRName: name, strIconID: String(icon), ...profile });
  return user;
}

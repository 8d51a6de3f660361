import { TarvelUser } from '#model/TarvelUser';

/** Creates a user for samples, with a name and the number of an avatar. */
export function createSampleUser(
  strTRName: string,
  icon: number,
  more: Partial<TarvelUser['trProfile']> = {},
) {
  const user = new TarvelUser();
  Object.assign(user.trProfile, { strTRName, strIconID: String(icon), ...more });
  return user;
}

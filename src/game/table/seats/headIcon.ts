import { avatarDiscs } from '#art/social';
import type { TarvelUser } from '#model/TarvelUser';

/** Those of the computer. */
const FACES = new Map([
  ['101', 'face/robot'],
  ['102', 'avatar/201'],
  ['103', 'avatar/202'],
  ['104', 'avatar/203'],
]);

/** Who has chosen nothing has the first one. */
export function getHeadIcon({ trProfile: { strIconID: id } }: Pick<TarvelUser, 'trProfile'>) {
  if (Number(id) < 1) return 'avatar/1';
  return FACES.get(id) ?? `avatar/${id in avatarDiscs ? id : 'default'}`;
}

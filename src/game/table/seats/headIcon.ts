import type { TarvelUser } from '#model/TarvelUser';

/** What the players can choose from, and from 101 on those of the computer. */
const FACES = new Map([
  ['101', 'face/robot'],
  ['102', 'face/owl'],
  ['103', 'face/panda'],
  ['104', 'face/unicorn'],
]);

export const getHeadIcon = ({ trProfile }: Pick<TarvelUser, 'trProfile'>) =>
  FACES.get(trProfile.strIconID) ?? 'face/fox';

import { decodeText } from '#network/protocol/decodeText';
import type { ServerRoom, ServerUser } from '#network/protocol/events';

/** Made up: no account of the game has such a number. */
const GUEST = '900001';
const OTHER = '900002';
const SOCIAL = '900003';

const person = (name: string, shown: string, icon: string, isItMe: boolean): ServerUser => ({
  name,
  playerId: isItMe ? 1 : 2,
  isItMe,
  variables: { n: { value: shown }, i: { value: icon }, c: { value: 'UN' }, frame: { value: 0 } },
});

export const guest = person(GUEST, `Guest${GUEST}`, '7', true);
/** Who comes from the social network, and what that says of him. */
export const profile = { id: 'developer', name: 'Kim', token: 'developer' };
const known = person(SOCIAL, profile.name, '@kim', true);
export const social = { ...known, variables: { ...known.variables, fb: { value: profile.id } } };
export const somebody = person(OTHER, 'Sam', '9', false);
export const inSeat = (icon: string) => person(GUEST, `Guest${GUEST}`, icon, true);

export const room: ServerRoom = {
  id: 44,
  name: 'New York #0',
  groupId: 'WT1',
  isPasswordProtected: false,
  variables: {},
};

const friend = (index: number) => ({
  userinfo: {
    id: 900_010 + index,
    name: decodeText(`Friend ${index}`),
    icon: String(index),
    facebookID: '',
    relation: 1,
    level: [1, 4, 13][index % 3],
    chips: 1000 * index,
    chipsWin: 0,
    handsWin: 0,
  },
});

/** Nobody of them is online. */
export const friends = { onlinefriend: [], offlinefriend: [1, 2, 3, 4, 5, 6, 7].map(friend) };
export const noFriends = { onlinefriend: [], offlinefriend: [] };

import { decodeText } from '#network/protocol/decodeText';
import type { ServerUser } from '#network/protocol/events';

/** Made-up user ids that no real account has. */
const GUEST_ID = '900001';
const SOCIAL_ID = '900003';

const createUser = (userId: string, displayName: string, icon: string): ServerUser => ({
  name: userId,
  playerId: 1,
  isItMe: true,
  variables: { n: { value: displayName }, i: { value: icon }, c: { value: 'UN' }, frame: { value: 0 } },
});

export const guestUser = createUser(GUEST_ID, `Guest${GUEST_ID}`, '7');
/** Profile of the test player who logs in with the social network. */
export const socialProfile = { id: 'developer', name: 'Kim', token: 'developer' };
const socialUserWithoutId = createUser(SOCIAL_ID, socialProfile.name, '@kim');
export const socialUser = {
  ...socialUserWithoutId,
  variables: { ...socialUserWithoutId.variables, fb: { value: socialProfile.id } },
};

const createFriend = (index: number) => ({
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

/** The social network user's friends, all of them offline. */
export const friends = { onlinefriend: [], offlinefriend: [1, 2, 3, 4, 5, 6, 7].map(createFriend) };
export const noFriends = { onlinefriend: [], offlinefriend: [] };

import type { AddFriendTip } from '#social/friends/AddFriendTip';
import type { UserToast } from '#social/friends/UserToast';
import { createSampleUser } from '../createSampleUser';
import type { Samples } from '../sample';

const amara = { id: 204_817, name: 'Amara', icon: '3', facebookID: '', chips: 128_450, level: 27 };
const playerWithLongName = { ...amara, name: 'Maximiliana von Hohenfels-Bran' };

const toastSample = (message: object) => ({
  afterOpening: (toast: UserToast) => toast.initWithData(message),
});

const createFriend = (id: number, name: string, relation: number, hasSentCoins = false) => ({
  userinfo: {
    id,
    name,
    relation,
    sendchip: hasSentCoins,
    icon: String(1 + (id % 7)),
    facebookID: '',
    chips: 7_350 * id ** 2,
    level: 3 * id,
    chipsWin: 0,
    handsWin: 0,
  },
});
export const friends = {
  onlinefriend: [
    createFriend(1, 'Amara', 2),
    createFriend(2, playerWithLongName.name, 2, true),
    createFriend(3, 'Chen', 1),
  ],
  offlinefriend: ['Dolores', 'Emil', 'Fatima', 'Gustav', 'Hana'].map((name, index) =>
    createFriend(index + 4, name, 2, index === 1),
  ),
};

export default {
  FRIENDS_VIEW: { messagesBefore: [['friendlist', friends]] },
  'FRIENDS_VIEW (nobody)': {},
  ADD_FRIEND_REQUEST: toastSample(amara),
  'ADD_FRIEND_REQUEST (longest name)': toastSample(playerWithLongName),
  ACCEPTED_FRIEND_TIP: toastSample(amara),
  'ACCEPTED_FRIEND_TIP (longest name)': toastSample(playerWithLongName),
  FRIEND_ONLINE: toastSample(amara),
  MY_FRIEND_MAX_TIP: {},
  HIS_FRIEND_MAX_TIP: {},
  REMOVE_FRIEND_TIP: {
    afterOpening: (tip: AddFriendTip) => tip.setPlayer(createSampleUser(playerWithLongName.name, 3)),
  },
} satisfies Samples;

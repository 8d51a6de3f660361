import type { AddFriendTip } from '#social/friends/AddFriendTip';
import type { UserToast } from '#social/friends/UserToast';
import { person } from '../people';
import type { Samples } from '../sample';

const amara = { id: 204_817, name: 'Amara', icon: '3', facebookID: '', chips: 128_450, level: 27 };
const longest = { ...amara, name: 'Maximiliana von Hohenfels-Bran' };

const tell = (info: object) => ({ act: (toast: UserToast) => toast.initWithData(info) });

export default {
  ADD_FRIEND_REQUEST: tell(amara),
  'ADD_FRIEND_REQUEST (longest name)': tell(longest),
  ACCEPTED_FRIEND_TIP: tell(amara),
  'ACCEPTED_FRIEND_TIP (longest name)': tell(longest),
  FRIEND_ONLINE: tell(amara),
  MY_FRIEND_MAX_TIP: {},
  HIS_FRIEND_MAX_TIP: {},
  REMOVE_FRIEND_TIP: { act: (tip: AddFriendTip) => tip.setPlayer(person(longest.name, 3)) },
} satisfies Samples;

import type { MatchView } from '#core/rooms/openMatchView';
import type { ServerUser } from '#network/protocol/events';
import type { Samples, Told } from '../sample';

const match = { gtype: 1, rtype: 1, manual: true, score: 10, bet: 500, roomLv: 1 };

const search = (view: MatchView) => view.setProperty(1, 10, 500, 900, match);

const rival: ServerUser = {
  name: '1008',
  playerId: 2,
  isItMe: false,
  variables: { n: { value: 'Amara' }, i: { value: '103' } },
};

const room = {
  id: 17,
  name: 'Gin@500 #17',
  groupId: 'rezuride@1',
  isPasswordProtected: false,
  variables: { ba: { value: 500 }, sc: { value: 10 }, pl: { value: 900 } },
};

const join: Told = [
  'RoomJoin',
  { room, user: { ...rival, name: '1007', playerId: 1, isItMe: true }, users: [rival] },
];

export default {
  GIN_RUMMY_MATCH: { act: search },
  'GIN_RUMMY_MATCH (found)': { act: search, after: [join, ['starttime', { i: 10 }]] },
  'GIN_RUMMY_MATCH (challenge)': {
    act: (view: MatchView) =>
      view.initForGetChallenge({
        match,
        matchId: 3,
        sender: {
          id: 1008,
          name: 'Amara',
          icon: '103',
          newicon: null,
          facebookID: '',
          chips: 128_450,
          diamonds: null,
          vip: null,
        },
      }),
  },
} satisfies Samples;

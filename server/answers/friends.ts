import { FRIEND_ANSWER } from '#data/friendAnswer';
import { FRIENDS_COINS } from '#data/gifts';
import { MailType } from '#data/mail';
import { DAY_MS, dayOf } from '#data/time';
import { table } from '#data/TableUtil';
import { tell, type Told } from '../messages';
import { MOST_FRIENDS, type Friend } from '../players/friendships';
import type { Players } from '../players/types';
import { Refusal } from '../refusal';
import { userIdOf, userOf } from '../users';
import type { User } from '../wire/types';
import { describe } from './account';
import { answers, type Area, type Caller, type House } from './answers';
import { announceLetter } from './letters';

const NOBODY = 0;

/** Whoever comes and goes all the time is told of less often: so many milliseconds lie between. */
const LIST_PAUSE = 10_000;
const ONLINE_PAUSE = 600_000;
/** Nobody has more at the social network. */
const MOST_NAMED = 5000;

const findUser = ({ wire }: House, userId: number) => {
  const user = userOf(wire, userId);
  return user?.isConnected ? user : null;
};

const giftOf = ({ clock }: House, userId: number, friendId: number) =>
  `coins from ${userId} to ${friendId} on day ${dayOf(clock.now())}`;

/** As somebody's lists show him. */
export function describeFriend(house: House, userId: number, { userId: friendId, isSocial }: Friend) {
  const { name, icon, socialId, coins, level, statistics } = house.players.get(friendId);
  return {
    id: friendId,
    name,
    icon: String(icon),
    facebookID: socialId,
    chips: coins,
    level,
    chipsWin: 0,
    handsWin: statistics.wins,
    relation: isSocial ? 1 : 2,
    sendchip: house.players.ledger.has(giftOf(house, userId, friendId)),
  };
}

function listFriends(house: House, userId: number): Told<'friendlist'> {
  const friends = house.players.friends.of(userId);
  const pick = (isOnline: boolean) =>
    friends
      .filter((friend) => (findUser(house, friend.userId) !== null) === isOnline)
      .map((friend) => ({ userinfo: describeFriend(house, userId, friend) }));
  return { onlinefriend: pick(true), offlinefriend: pick(false) };
}

const lists = new WeakMap<User, { last: number; isWaiting: boolean }>();

/** At once, unless the last one was a moment ago: changes that follow each other come together. */
function sendList(house: House, user: User) {
  const { clock } = house;
  const state = lists.get(user) ?? { last: -LIST_PAUSE, isWaiting: false };
  lists.set(user, state);
  if (state.isWaiting) return;
  state.isWaiting = true;
  clock.after(Math.max(0, state.last + LIST_PAUSE - clock.now()) / 1000, () => {
    Object.assign(state, { last: clock.now(), isWaiting: false });
    if (user.isConnected) tell(user, 'friendlist', listFriends(house, userIdOf(user)));
  });
}

const friendsOnline = (house: House, ofId: number) =>
  house.players.friends.of(ofId).flatMap(({ userId }) => findUser(house, userId) ?? []);

/** When somebody's friends were last told that he is there. */
const announced = new WeakMap<Players, Map<number, number>>();

function announce(caller: Caller) {
  const { players, player, clock } = caller;
  const times = announced.get(players) ?? new Map<number, number>();
  announced.set(players, times);
  const isNews = clock.now() - (times.get(player.userId) ?? -ONLINE_PAUSE) >= ONLINE_PAUSE;
  if (isNews) times.set(player.userId, clock.now());
  for (const friend of friendsOnline(caller, player.userId)) {
    if (isNews) tell(friend, 'friendonline', describe(player, false));
    sendList(caller, friend);
  }
}

type Command = 'addFriReq' | 'addFriDec' | 'delFri';

function tellOf({ players }: House, user: User | null, command: Command, userId: number) {
  if (!user) return;
  tell(user, command, {
    type: FRIEND_ANSWER.DONE,
    num: userId,
    userInfo: describe(players.get(userId), false),
  });
}

/** Both hear of it. */
function change(caller: Caller, command: Command, otherId: number) {
  tellOf(caller, findUser(caller, otherId), command, caller.player.userId);
  tellOf(caller, caller.user, command, otherId);
}

/** One of the two cannot have more friends. */
function findFullList({ players, player: { userId } }: Caller, otherId: number): Told<'addFriReq'> | null {
  const isFull = (id: number) => players.friends.of(id).length >= MOST_FRIENDS;
  const type = isFull(userId)
    ? FRIEND_ANSWER.OWN_LIST_IS_FULL
    : isFull(otherId)
      ? FRIEND_ANSWER.HIS_LIST_IS_FULL
      : null;
  return type && { type, num: MOST_FRIENDS, userInfo: describe(players.get(otherId), false) };
}

function befriend(caller: Caller, otherId: number) {
  const full = findFullList(caller, otherId);
  if (full) return full;
  caller.players.friends.add(caller.player.userId, otherId);
  change(caller, 'addFriDec', otherId);
  return undefined;
}

/** Who knows whom, and what friends give each other. */
export const friends: Area = {
  login(caller) {
    announce(caller);
    const { user, player, players } = caller;
    for (const userId of players.friends.takeNews(player.userId)) tellOf(caller, user, 'addFriReq', userId);
  },
  leaves(house, userId) {
    for (const friend of friendsOnline(house, userId)) sendList(house, friend);
  },
  answers: answers({
    friendlist: (caller) => listFriends(caller, caller.player.userId),

    addFriReq(caller, { i }) {
      const otherId = i ?? NOBODY;
      const { user, players, player } = caller;
      const { userId } = player;
      const isHere = user.room?.users.some((other) => other !== user && userIdOf(other) === otherId);
      if (!isHere) throw new Refusal(null, 'This player is not at your table any more.');
      if (players.friends.has(userId, otherId)) throw new Refusal(null, 'You are friends already.');
      if (players.friends.hasAsked(otherId, userId)) return befriend(caller, otherId);
      const full = findFullList(caller, otherId);
      if (full) return full;
      if (!players.friends.ask(userId, otherId))
        throw new Refusal(null, 'You have sent enough requests today. Come back tomorrow!');
      const other = findUser(caller, otherId);
      if (other)
        for (const from of players.friends.takeNews(otherId)) tellOf(caller, other, 'addFriReq', from);
      return undefined;
    },
    addFriDec(caller, { i }) {
      const otherId = i ?? NOBODY;
      const { players, player } = caller;
      if (!players.friends.hasAsked(otherId, player.userId))
        throw new Refusal(null, 'This request is not open any more.');
      return befriend(caller, otherId);
    },
    delFri(caller, { i }) {
      const otherId = i ?? NOBODY;
      if (!caller.players.friends.remove(caller.player.userId, otherId))
        throw new Refusal(null, 'This player cannot be removed.');
      change(caller, 'delFri', otherId);
      return undefined;
    },
    addfbfriends(caller, { is }) {
      const { players, player, user } = caller;
      if (!player.socialId) return;
      const named = table.createToArray(is).slice(0, MOST_NAMED);
      const met = players.friends
        .name(player.userId, named)
        .filter((otherId) => !players.friends.has(player.userId, otherId));
      for (const otherId of met) {
        if (findFullList(caller, otherId)) continue;
        players.friends.add(player.userId, otherId, true);
        for (const who of [user, findUser(caller, otherId)]) if (who) sendList(caller, who);
      }
    },

    sendchip(caller, { userId: friendId }) {
      const { players, player, clock } = caller;
      if (!players.friends.has(player.userId, friendId))
        throw new Refusal(null, 'Only friends can be sent coins.');
      const letter = {
        userId: friendId,
        type: MailType.FRIEND_COINS,
        amount: FRIENDS_COINS,
        senderId: player.userId,
        expires: clock.now() + 7 * DAY_MS,
      };
      const isNew = players.ledger.book(giftOf(caller, player.userId, friendId), [], () =>
        players.letters.send(letter),
      );
      if (!isNew) throw new Refusal(null, 'This friend has had coins from you today.');
      announceLetter(caller, friendId);
    },
  }),
};

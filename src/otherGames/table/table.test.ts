import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { TABLE_STATE, USER_ACTION, USER_STATE } from '#data/VornixConfig';
import { loop } from '#engine/loop';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import type { ServerUser } from '#network/protocol/events';
import { EventProfile } from './EventProfile';
import type { MessageAdditions, TableCommand, TableMessages } from './messages';
import { TablePlayer } from './users';
import { TarvelRoler } from './TarvelRoler';
import { ThreeCardRoom } from './ThreeCardRoom';

const OWN = '1';
const { INIT_BET, BET, SIDE_SHOW, PACK, SEEN } = USER_ACTION;
const keyed = <T>(...list: T[]) => Object.fromEntries(list.map((entry, index) => [index + 1, entry]));

const user = (seat: number, name = String(seat), variables = {}): ServerUser => ({
  name,
  playerId: seat,
  isItMe: name === OWN,
  variables: { n: { value: `Player ${name}` }, ...variables },
});

let room: ThreeCardRoom;
const sendMessage = <C extends TableCommand>(
  command: C,
  data: TableMessages[C],
): TableMessages[C] & MessageAdditions => {
  room.onMsgReceived(command, data);
  return data;
};
const sendAction = (playerId: number, action: number, num = 0) =>
  sendMessage('gamble', { playerId, action, num });

/** Puts the given users into the room. The first one is the logged-in player. */
function join(...users: ServerUser[]) {
  vi.spyOn(ITarvel, 'getCurRoomSFSUserList').mockReturnValue(users);
  const variables = { ba: { value: 100 }, po: { value: 0 } };
  const joined = { id: 44, name: 'Table', groupId: 'Classic@1', isPasswordProtected: false, variables };
  room.onMsgReceived('RoomJoin', { room: joined, user: users[0], users });
}

function startRound(banker = 2) {
  sendMessage('starttime', { i: 3 });
  for (const seat of [1, 2, 3, 4, 5]) sendAction(seat, INIT_BET, 100);
  return sendMessage('start', { bankerId: banker, startId: banker + 1 });
}

afterEach(() => vi.restoreAllMocks());

beforeEach(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(loop, 'now').mockReturnValue(1_000_000);
  room = new ThreeCardRoom();
  const player = new TablePlayer();
  player.userId = OWN;
  ITarvel.player = player;
  join(...[1, 2, 3, 4, 5].map((seat) => user(seat)));
});

describe('a round of the three-card game', () => {
  it.each([
    [2, [3, 4, 5, 1, 2]],
    [5, [1, 2, 3, 4, 5]],
  ])('starts dealing at the seat after the banker (banker in seat %i)', (banker, seats) => {
    expect(startRound(banker).arrPartnerID).toEqual(seats);
    expect(room.table.isTableFull).toBe(true);
  });

  it('counts each stake, bet and prize only once, even for the logged-in player', () => {
    startRound();
    sendAction(1, INIT_BET, 100);
    sendAction(1, BET, 200);
    expect(room.table.arrRoundPartner).toHaveLength(5);
    sendMessage('cpool', { num: 700, playerId: keyed(1, 3) });
    const own = (ITarvel.player as TablePlayer).role!;
    expect([own.chipsWin, own.curRoundStake]).toEqual([300, 400]);
    expect(room.table.getUserWithPlayerID(3)!.role!.chipsWin).toBe(600);
  });

  it('finds the previous active player for a private comparison of cards ("side show")', () => {
    startRound();
    sendAction(5, PACK);
    expect(sendAction(1, SIDE_SHOW, 50).earlyId).toBe(4);
    for (const seat of [2, 3, 4]) sendAction(seat, PACK);
    expect(sendAction(1, SIDE_SHOW, 50).earlyId).toBeUndefined();
    expect(room.table.getEarlyHandOfSelf()!.userId).toBe(OWN);
  });

  it('is over once the cards of all remaining players are shown', () => {
    startRound();
    const show = (...seats: number[]) =>
      sendMessage('show', {
        win_id: keyed(1),
        looser_id: keyed(2),
        user_cards: keyed(...seats.map((id) => ({ id, cards: keyed(1, 2, 3), degree: null, num: null }))),
      });
    sendMessage('next', { next_id: 1, wait_time: 15 });
    for (const seat of [4, 5]) sendAction(seat, PACK);
    show(1, 2);
    expect(room.table.state).toBe(TABLE_STATE.RUNNING);
    show(1, 2, 3);
    expect(room.table.state).toBe(TABLE_STATE.OVER);
    sendMessage('cpool', { num: 500, playerId: keyed(1) });
    expect([room.table.bIsUserPack, room.table.arrWinerID]).toEqual([false, [1]]);
  });

  it('is won by the player who gets the pot if all others have folded', () => {
    startRound();
    sendMessage('cpool', { num: 500, playerId: keyed(4) });
    expect([room.table.bIsUserPack, room.table.arrWinerID]).toEqual([true, [4]]);
  });

  it('logs an error for a bet from an empty seat', () => {
    const error = vi.spyOn(LogUtil, 'err').mockImplementation(() => {});
    room.onMsgReceived('UserExitRoom', { user: user(5), room: {} });
    sendAction(5, BET, 10);
    expect(error).toHaveBeenCalledWith('BaseTable', 'Server Data Error, Cannot find the bet user!');
  });
});

describe('joining in the middle of a round', () => {
  const snapshot = {
    bankerId: 1,
    nextId: 3,
    lastId: 2,
    delay: 12,
    status: 4,
    playIds: keyed(1, 3),
    userstatus: { 1: USER_STATE.SEEN, 3: USER_STATE.PACKED },
    lastbet: { 1: 200 },
    user_cards: keyed({ id: 1, cards: keyed(10, 20, 30), degree: null, num: null }),
  };

  it('restores the countdown, the states of the players and their cards', () => {
    sendMessage('jis', snapshot);
    const { table } = room;
    expect([table.state, table.cdTime, table.cdStart]).toEqual([TABLE_STATE.RUNNING, 30, 1_000_000 - 18_000]);
    expect(table.getUserWithPlayerID(1)!.role).toMatchObject({ arrCard: [30, 20, 10], lastBetStake: 200 });
    expect(table.getUserWithPlayerID(3)!.role!.refreshstate).toBe(USER_STATE.PACKED);
    sendMessage('jis', { ...snapshot, status: 1, delay: 3 });
    expect(table.getUserWithPlayerID(1)!.role!.arrCard).toEqual([]);
    expect([table.state, table.cdTime, table.cdStart]).toEqual([TABLE_STATE.READY, 5, 1_000_000 - 2000]);
  });

  it.each([
    [1, 1],
    [3, 0],
  ])(
    'repeats a pending request to compare cards only if it is meant for the player (sent to seat %i)',
    (sideshowed, calls) => {
      const onMsgReceived = vi.spyOn(ITarvel, 'onMsgReceived').mockImplementation(() => {});
      sendMessage('jis', { ...snapshot, lastOpe: 3, sideshowed, sideshowdelay: 5 });
      expect(room.table).toMatchObject({ sshowID: 2, ssideID: sideshowed });
      expect(onMsgReceived).toHaveBeenCalledTimes(calls);
    },
  );
});

it('the table identifies the players of the round and the one who has won the most', () => {
  startRound();
  const { table } = room;
  room.onMsgReceived('UserStandUp', { user: user(0, '4'), room: {} });
  expect([table.isRoundPartner('4'), table.getSitUserCount(), table.getUserList().length]).toEqual([
    false,
    4,
    5,
  ]);
  join(
    user(1, '1', { wc: { value: 5 } }),
    user(3, '3', { wc: { value: 9 } }),
    user(2, '2', { wc: { value: 9 } }),
  );
  expect(['1', '2', '3'].map((id) => room.table.isCurRoomWinBiggest(id))).toEqual([false, true, false]);
});

describe('the record of a user at the three-card table', () => {
  it.each([
    [[10, 20, 30], [30, 20, 10], []],
    [
      [10, 20, 30, 20, 40, 50],
      [30, 20, 10],
      [50, 20, 40],
    ],
    [
      [10, 20, 30, 1, 2, 3],
      [30, 20, 10],
      [3, 2, 1],
    ],
  ])(
    'keeps the first three cards as the hand and the others as additional cards (cards: %j)',
    (cards, first, second) => {
      const role = new TarvelRoler(user(2));
      role.setUserCard({ id: 3, cards: keyed(...cards) });
      expect(role.arrCard).toEqual([]);
      role.setUserCard({ id: 2, cards: keyed(...cards) });
      expect([role.getUserCard(), role.getUserCard2()]).toEqual([first, second]);
    },
  );

  it('is updated when the seat, state or profile of the user changes', () => {
    const role = new TarvelRoler(user(0, '7'));
    expect([role.isWatcher(), role.getStateText()]).toEqual([true, '']);
    role.onMsgReceived('UserSitDown', { user: user(4, '7', { st: { value: USER_STATE.CHAAL } }) });
    expect([role.isWatcher(), role.getStateText(), role.isCardSeen()]).toEqual([false, 'Chaal', true]);
    role.onMsgReceived('UserUpdate', {
      user: user(4, '7', { st: { value: USER_STATE.SSHOW } }),
      changedVars: ['n'],
    });
    expect(role.getStateText()).toBe('Chaal');
    role.onUserAction({ playerId: 4, action: SEEN, num: 0 });
    expect(role.getStateText()).toBe('Seen');
    role.onMsgReceived('profile', {
      user_id: 7,
      new_chips_win: 0,
      chips_win: 90,
      hands_num: 5,
      hands_win: 2,
    });
    expect(role).toMatchObject({ chipsWin: 90, handsNum: 5, handsWin: 2 });
  });
});

it('a bank event ends when its time is up or the server no longer reports it', () => {
  const event = new EventProfile();
  const config = { id: 3, time: 60, round: 10, chips: 500, rate: 2.5, begin: 'a', end: 'b' };
  event.onMsgReceived('getchipstobank', { config, profile: { round: 1, chips: 2, bank: 3, consume: 4 } });
  expect([event.isEventActive(), event.taskMinExch]).toEqual([true, 3]);
  event.onMsgReceived('chipstobank', { chipamount: 7, bankamount: 8, consume: 9 });
  expect(event).toMatchObject({ taskRounds: 10, curChips: 7, curAmount: 8, curComsume: 9 });
  event.onMsgReceived('getchipstobank', { config: { ...config, time: 0 } });
  expect(event.isEventActive()).toBe(false);
  event.onMsgReceived('getchipstobank', {});
  expect([event.taskId, event.taskBegin]).toEqual([-1, 'a']);
});

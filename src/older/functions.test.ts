import { describe, expect, it } from 'vitest';
import type { Pack } from '#core/money/packs';
import { TarvelUser } from '#model/TarvelUser';
import { getDayState } from './signIn/calendar';
import { choosePack } from './offers/ChipsNotEnough';
import { getVisibleEmails } from './mail/letters';
import { getDaysUntilNextRanking } from './social/Friends';
import { sortByPresence, sortByRank, describePresence, isJoinable } from './social/presence';

const pack = (id: string, count: number): Pack => ({ id, price: '$1', count: String(count), basicCount: '' });
const packs = [pack('c', 9000), pack('a', 1000), pack('b', 5000)];

it.each([
  ['a', 6000, 'a'],
  [null, 4000, 'b'],
  [null, 20_000, 'c'],
  ['x', -1, 'a'],
])(
  'offers the requested pack, or the smallest one that covers the missing coins (requested: %s, missing: %i)',
  (name, missing, id) => {
    expect(choosePack(packs, name, missing)?.id).toBe(id);
  },
);

describe('a day in the daily bonus calendar', () => {
  it.each([
    // Number of the day, consecutive days so far, seconds until the next bonus; expected `isToday` and `isSigned`
    [1, 0, 0, true, false],
    [3, 2, 0, true, false],
    [2, 2, 0, false, true],
    [2, 2, 60, true, true],
    [3, 2, 60, false, false],
    [7, 7, 0, true, true],
  ])(
    'is marked as today or as claimed (day %i after a streak of %i, next bonus in %i seconds)',
    (day, streak, left, isToday, isSigned) => {
      expect(getDayState(day, streak, left)).toEqual({ isToday, isSigned });
    },
  );
});

const friend = (name: string, online: boolean, roomName: string | null, coins = 0) => {
  const user = new TarvelUser();
  Object.assign(user.trProfile, { strTRName: name, nChips: coins, chipsWin: -coins });
  return Object.assign(user, { online, roomName });
};

describe("a friend's presence", () => {
  it.each([
    [true, null, 'In Lobby', false],
    [true, 'Gin#pri', 'Private Table', false],
    [true, 'x#tou', 'Tournament', false],
    [true, 'rummy 7', 'In Rummy Room', false],
    // A normal gin table that the player can join.
    [true, 'Gin@500 #17', 'In Rummy Room', true],
    [false, 'Cricket', 'In Cricket Room', false],
    [false, null, null, false],
  ])(
    'tells where the friend is and whether the player can join them (online: %s, room: %s)',
    (online, room, text, canJoin) => {
      const user = friend('Ann', online, room);
      expect([describePresence(user), isJoinable(user)]).toEqual([text, canJoin]);
    },
  );

  it('decides the order of the friend list, but not of the rankings', () => {
    const friends = [friend('a', false, null, 3), friend('b', true, null, 9), friend('c', true, 'x', 1)];
    const names = (users: readonly TarvelUser[]) => users.map(({ strTRName }) => strTRName).join('');
    expect([sortByPresence(friends), sortByRank(friends, 0), sortByRank(friends, 2)].map(names)).toEqual([
      'cba',
      'cab',
      'bac',
    ]);
  });
});

it('the weekly ranking ends at midnight in India', () => {
  expect(getDaysUntilNextRanking(Date.parse('2026-12-26T18:00Z') / 1000)).toBe(1);
  expect(getDaysUntilNextRanking(Date.parse('2026-12-26T19:00Z') / 1000)).toBe(7);
});

it('the older mailbox hides messages of unsupported types and coins that were already claimed', () => {
  const mail = (id: number, type: number, isread = false) => ({ id, type, isread, senddate: -id }) as never;
  const shown = getVisibleEmails([mail(1, 0), mail(2, 0, true), mail(3, 1, true), mail(4, 20), mail(5, 2)]);
  expect(shown.map(({ id }) => id)).toEqual([3, 1]);
});

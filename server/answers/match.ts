import { tell } from '../messages';
import { CannotPay } from '../players/ledger';
import type { Table } from '../tables/types';
import { answers, Refusal, type Area, type Caller } from './answers';
import { findLevel } from './levels';

/** Of whoever names none. */
const TARGET = 10;

/** What somebody wishes who waits alone: 0 leaves it to his rival. */
interface Wish {
  readonly level: number;
  readonly score: number;
  readonly bet: number;
}
const wishes = new WeakMap<Table, Wish>();

const agree = (one: number, other: number) => !one || !other || one === other;

const termsOf = (target: number, stake: number, share: number) => ({
  sc: target,
  ba: stake,
  pl: Math.floor(2 * stake * share),
  tip: Math.floor(stake / 10),
  gift: Math.floor(stake / 10),
});

const tableOf = ({ user, tables }: Caller) => [...tables.all].find(({ room }) => room === user.room);

/** Where he sits by now, if he may change tables. */
function leavable(caller: Caller) {
  const own = tableOf(caller);
  if (own?.isPlaying) throw new Refusal(null, 'Please finish your game first.');
  return own;
}

function sit({ user, player, tables }: Caller, table: Table) {
  if (player.coins < table.deposit) throw new CannotPay(player.userId);
  tables.leave(user);
  table.sit(user);
}

export function sitByName(caller: Caller, name: string) {
  const own = leavable(caller);
  const table = [...caller.tables.all].find(({ room }) => room.name === name);
  if (!table?.isWaiting || table === own) throw new Refusal(3002, 'This table is taken.');
  sit(caller, table);
}

export const match: Area = {
  answers: answers({
    ginmatch(caller, { gtype, rtype, manual, score, bet, roomLv }) {
      const { user, player, wire, tables } = caller;
      const level = findLevel(rtype, gtype, roomLv ?? 1);
      const wish: Wish = { level: roomLv ?? 1, score, bet: manual ? bet : 0 };
      if (!level || score < 0 || (manual && !(level.betmin <= bet && bet <= level.betmax)))
        throw new Refusal(null, 'There are no such tables yet.');
      const { roomlv, betmin, minchips, maxchips, rtp } = level;
      if (player.coins < Math.max(wish.bet || betmin, minchips)) throw new CannotPay(player.userId);
      if (maxchips >= 0 && player.coins > maxchips)
        throw new Refusal(null, 'You have too many coins for this level.');
      const own = leavable(caller);
      const fits = (table: Table) => {
        const { isWaiting, gameType } = table;
        const other = wishes.get(table);
        if (!isWaiting || !other || gameType !== gtype || other.level !== roomlv) return false;
        const stake = other.bet || wish.bet || betmin;
        return agree(other.score, score) && agree(other.bet, wish.bet) && player.coins >= stake;
      };
      const rival = [...tables.all].find((table) => table !== own && fits(table));

      tell(user, 'ginmatch', { i: roomlv });
      if (rival) {
        const other = wishes.get(rival)!;
        const terms = termsOf(other.score || score || TARGET, other.bet || wish.bet || betmin, rtp);
        rival.room.setVariables(terms);
        return void sit(caller, rival);
      }
      // His rival has left, and he goes on searching where he is.
      if (own && fits(own)) return;
      const stake = wish.bet || betmin;
      let number = 1;
      const name = () => `Gin@${stake} #${number}`;
      while (wire.rooms.has(name())) number++;
      const room = wire.createRoom({
        name: name(),
        group: `rezuride@${roomlv}`,
        seats: 2,
        variables: { ...termsOf(score || TARGET, stake, rtp), ps: 2 },
      });
      const table = tables.open(room, gtype);
      wishes.set(table, wish);
      sit(caller, table);
    },
    ginmatchcancel(caller) {
      if (!tableOf(caller)?.isPlaying) caller.tables.leave(caller.user);
    },
    playinRoom(caller, { i: name }) {
      sitByName(caller, name);
    },
  }),
};

import { GAME_TYPE } from '#game/table/variants';
import { tell } from '../messages';
import { CannotPay } from '../players/ledger';
import type { Table } from '../tables/types';
import { answers, Refusal, type Area, type Caller } from './answers';

/** Of the only level so far. */
const LEVEL = 1;
const STAKE = 500;
const TARGET = 10;
/** The part of both stakes that the winner gets. */
const RETURN = 0.9;
const CLASSIC = 1;
const GAMES: readonly number[] = Object.values(GAME_TYPE);

const tableOf = ({ user, tables }: Caller) => [...tables.all].find(({ room }) => room === user.room);

/** Where he sits by now, if he may change tables. */
function leavable(caller: Caller) {
  const own = tableOf(caller);
  if (own?.isPlaying) throw new Refusal(null, 'Please finish your game first.');
  return own;
}

function sit({ user, player, tables }: Caller, table: Table) {
  const { ba = 0 } = table.room.variables;
  if (player.coins < ba) throw new CannotPay(player.userId);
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
    ginmatch(caller, { gtype, rtype, manual, score, bet }) {
      const { user, player, wire, tables } = caller;
      const stake = manual ? bet : STAKE;
      const target = score || TARGET;
      if (!GAMES.includes(gtype) || rtype !== CLASSIC || stake < 1 || target < 1)
        throw new Refusal(null, 'There are no such tables yet.');
      if (player.coins < stake) throw new CannotPay(player.userId);
      const own = leavable(caller);
      const fits = ({ isWaiting, gameType, room: { variables } }: Table) =>
        isWaiting && gameType === gtype && variables.sc === target && variables.ba === stake;
      const rival = [...tables.all].find((table) => table !== own && fits(table));

      tell(user, 'ginmatch', { i: LEVEL });
      if (rival) return void sit(caller, rival);
      // His rival has left, and he goes on searching where he is.
      if (own && fits(own)) return;
      let number = 1;
      const name = () => `Gin@${stake} #${number}`;
      while (wire.rooms.has(name())) number++;
      const room = wire.createRoom({
        name: name(),
        group: `rezuride@${LEVEL}`,
        seats: 2,
        variables: {
          sc: target,
          ba: stake,
          pl: Math.floor(2 * stake * RETURN),
          tip: Math.floor(stake / 10),
          gift: Math.floor(stake / 10),
          ps: 2,
        },
      });
      sit(caller, tables.open(room, gtype));
    },
    ginmatchcancel(caller) {
      if (!tableOf(caller)?.isPlaying) caller.tables.leave(caller.user);
    },
    playinRoom(caller, { i: name }) {
      sitByName(caller, name);
    },
  }),
};

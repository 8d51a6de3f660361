import type { Sendable } from '#network/protocol/types';
import { read, tell, write, type Told } from '../messages';
import { CannotPay } from '../players/ledger';
import type { User } from '../wire/types';
import { Refusal, type Answers, type Area, type Caller, type House } from './answers';

type Handler = (caller: Caller, request: unknown) => Told<Sendable> | undefined;

export const callerOf = (house: House, user: User): Caller => ({
  ...house,
  user,
  get player() {
    return house.players.get(Number(user.name));
  },
});

/** Finds who answers a command, and passes on what he says. */
export function createAnswering(areas: readonly Area[]) {
  const table: Answers = Object.assign({}, ...areas.map((area) => area.answers));

  function refuse(user: User, command: string, error: unknown) {
    if (error instanceof Refusal)
      tell(user, 'error', { stage: command, mess: error.message, errorcode: error.code });
    else if (error instanceof CannotPay)
      tell(user, 'error', { stage: command, mess: "You don't have enough coins." });
    else throw error;
  }

  return (caller: Caller, command: string, message: Uint8Array | null) => {
    if (!Object.hasOwn(table, command)) return;
    const asked = command as Sendable;
    try {
      const answer = (table[asked] as Handler)(caller, read(asked, message));
      if (answer) caller.user.send(asked, write(asked, answer));
    } catch (error) {
      refuse(caller.user, command, error);
    }
  };
}

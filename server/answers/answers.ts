import type { Sendable } from '#network/protocol/types';
import type { Asked, Told } from '../messages';
import type { Ledger, Player } from '../players/types';
import type { User } from '../wire/types';

/** Whoever asks, and what he may reach. */
export interface Caller {
  readonly user: User;
  readonly player: Player;
  readonly ledger: Ledger;
}

/** Thrown where a request is refused: the client hears "error" with the command, the code and the text. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    text: string,
  ) {
    super(text);
  }
}

/** What a handler returns is the answer; a command without a message is answered only by what its handler sends. */
export type Answers = {
  readonly [C in Sendable]?: (caller: Caller, request: Asked<C>) => Told<C> | undefined;
};

/** An area's commands, typed by the client's own list of them. */
export const answers = (table: Answers) => table;

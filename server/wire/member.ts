import type { Line, Reason } from './line';
import { Action, encodeCommand, encodePacket } from './packets';
import type { Place } from './place';
import type { Changes, Program, User } from './types';
import { anInt } from './values';
import { changed, differences, userVariableRows } from './variables';

export class Member implements User {
  line: Line | null = null;
  /** Plays for him in place of a client. */
  program: Program | null = null;
  room: Place | null = null;
  seat = -1;
  variables: User['variables'] = {};

  constructor(
    readonly id: number,
    readonly name: string,
  ) {}

  get isConnected() {
    return this.program !== null || (this.line?.isOpen ?? false);
  }

  /** He hears all of it, since his client may be a new one; the others only what is new. */
  setVariables(changes: Changes<User['variables']>) {
    const news = differences(this.variables, changes);
    this.variables = changed(this.variables, changes);
    const update = (vl: typeof changes) =>
      encodePacket(Action.userVariables, { u: anInt(this.id), vl: userVariableRows(vl) });
    this.line?.write(update(changes));
    if (Object.keys(news).length) this.room?.tell(update(news), this);
  }

  send(command: string, message?: Uint8Array) {
    this.line?.write(encodeCommand(command, -1, message));
    this.program?.hear(command, message);
  }

  /** Does something of which he hears nothing: for tests of what gets lost on the way. */
  miss(work: () => void) {
    const { line } = this;
    if (line) line.isMute = true;
    try {
      work();
    } finally {
      if (line) line.isMute = false;
    }
  }

  disconnect(reason: Reason) {
    this.program = null;
    this.line?.dismiss(reason);
  }
}

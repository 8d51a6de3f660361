import type { ClientConnection, Reason } from './ClientConnection';
import { PacketType, encodeCommand, encodePacket } from './packets';
import type { NetworkRoom } from './NetworkRoom';
import type { VariableChanges, Program, User } from './types';
import { intValue } from './values';
import { changed, differences, userVariableRows } from './variables';

export class NetworkUser implements User {
  connection: ClientConnection | null = null;
  /** Controls a computer player, who has no client. */
  program: Program | null = null;
  room: NetworkRoom | null = null;
  seat = -1;
  variables: User['variables'] = {};

  constructor(
    readonly id: number,
    readonly name: string,
  ) {}

  get isConnected() {
    return this.program !== null || (this.connection?.isOpen ?? false);
  }

  /**
   * Sends all given variables to the user, whose client may be a new one. The others in the room only receive those
   * that have changed.
   */
  setVariables(changes: VariableChanges<User['variables']>) {
    const news = differences(this.variables, changes);
    this.variables = changed(this.variables, changes);
    const update = (vl: typeof changes) =>
      encodePacket(PacketType.userVariables, { u: intValue(this.id), vl: userVariableRows(vl) });
    this.connection?.write(update(changes));
    if (Object.keys(news).length) this.room?.tell(update(news), this);
  }

  send(command: string, message?: Uint8Array) {
    this.connection?.write(encodeCommand(command, -1, message));
    this.program?.hear(command, message);
  }

  /** Does some work while all messages to the user are dropped. Used to test lost messages. */
  miss(work: () => void) {
    const { connection } = this;
    if (connection) connection.isMute = true;
    try {
      work();
    } finally {
      if (connection) connection.isMute = false;
    }
  }

  disconnect(reason: Reason) {
    this.program = null;
    this.connection?.dismiss(reason);
  }
}

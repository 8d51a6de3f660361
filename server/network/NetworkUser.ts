import type { ClientConnection, DisconnectReason } from './ClientConnection';
import { PacketType, encodeCommand, encodePacket } from './packets';
import type { NetworkRoom } from './NetworkRoom';
import type { VariableChanges, Program, User } from './types';
import { intValue } from './values';
import { applyChanges, getRealChanges, encodeUserVariables } from './variables';

export class NetworkUser implements User {
  connection: ClientConnection | null = null;
  /** The program that controls a computer player. Null for players with a client. */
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
   * Sends all given variables to the user because their client may have just connected. The others in the room only
   * receive the variables that have changed.
   */
  setVariables(changes: VariableChanges<User['variables']>) {
    const changedVariables = getRealChanges(this.variables, changes);
    this.variables = applyChanges(this.variables, changes);
    const encodeUpdate = (sentChanges: typeof changes) =>
      encodePacket(PacketType.userVariables, { u: intValue(this.id), vl: encodeUserVariables(sentChanges) });
    this.connection?.sendPacket(encodeUpdate(changes));
    if (Object.keys(changedVariables).length) this.room?.sendPacket(encodeUpdate(changedVariables), this);
  }

  send(command: string, message?: Uint8Array) {
    this.connection?.sendPacket(encodeCommand(command, -1, message));
    this.program?.onMessage(command, message);
  }

  /** Runs `work` while all messages to the user are dropped. Used to test lost messages. */
  runMuted(work: () => void) {
    const { connection } = this;
    if (connection) connection.isMuted = true;
    try {
      work();
    } finally {
      if (connection) connection.isMuted = false;
    }
  }

  disconnect(reason: DisconnectReason) {
    this.program = null;
    this.connection?.disconnect(reason);
  }
}

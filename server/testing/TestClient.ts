import { SFS } from './networkLibrary';

const { SFSEvent } = SFS;

type Room = InstanceType<typeof SFS.SFSRoom>;
type User = ReturnType<Room['getUserById']>;
type SfsParameters = InstanceType<typeof SFS.SFSObject>;

interface SfsEvent {
  readonly success: boolean;
  readonly reason: string;
  readonly errorMessage: string;
  readonly room: Room;
  readonly user: User;
  readonly sender: User;
  readonly message: string;
  readonly changedVars: readonly string[];
  readonly data: SfsParameters;
  readonly cmd: string;
  readonly params: SfsParameters;
}

const createParameters = (message?: string) => {
  const parameters = new SFS.SFSObject();
  if (message !== undefined) parameters.putText('m', Buffer.from(message).toString('base64'));
  return parameters;
};

const readMessage = (parameters: SfsParameters) =>
  parameters.containsKey('m') ? Buffer.from(parameters.get('m') as string, 'base64').toString() : '';

const formatVariables = (owner: User | Room, names: readonly string[]) =>
  names.map((name) => `${name}=${String(owner.getVariable(name)?.value)}`).join(' ');

const formatAllVariables = (owner: User | Room) =>
  formatVariables(
    owner,
    owner.getVariables().map(({ name }) => name),
  );

/** A client that uses the game's network library and records each event as a short line of text. */
export class TestClient {
  readonly sfs: InstanceType<typeof SFS.SmartFox>;
  private newLines: string[] = [];
  private onNewLine = () => {};

  constructor(port: number) {
    this.sfs = new SFS.SmartFox({ host: '127.0.0.1', port, zone: 'test' });
    const seat = (user: User) => `${user.name} at ${user.getPlayerId(this.sfs.lastJoinedRoom)}`;
    this.recordEvent(SFSEvent.CONNECTION, ({ success }) => (success ? 'connected' : 'not connected'));
    this.recordEvent(SFSEvent.CONNECTION_LOST, ({ reason }) => `lost: ${reason}`);
    this.recordEvent(SFSEvent.LOGIN, ({ user, data }) => `login ${user.name} ${readMessage(data)}`);
    this.recordEvent(SFSEvent.LOGIN_ERROR, ({ errorMessage }) => `no login: ${errorMessage}`);
    this.recordEvent(SFSEvent.LOGOUT, () => 'logout');
    this.recordEvent(SFSEvent.ROOM_JOIN, ({ room }) => {
      const users = room.getUserList().map((user) => `${seat(user)} ${formatAllVariables(user)}`);
      return `join ${room.name} ${formatAllVariables(room)}: ${users.join(', ')}`;
    });
    this.recordEvent(SFSEvent.ROOM_JOIN_ERROR, ({ errorMessage }) => `no join: ${errorMessage}`);
    this.recordEvent(
      SFSEvent.ROOM_VARIABLES_UPDATE,
      ({ room, changedVars }) => `room ${formatVariables(room, changedVars)}`,
    );
    this.recordEvent(
      SFSEvent.USER_VARIABLES_UPDATE,
      ({ user, changedVars }) => `${user.name} ${formatVariables(user, changedVars)}`,
    );
    this.recordEvent(
      SFSEvent.USER_ENTER_ROOM,
      ({ user }) => `enters ${seat(user)} ${formatAllVariables(user)}`,
    );
    this.recordEvent(SFSEvent.USER_EXIT_ROOM, ({ user }) => `leaves ${user.name}`);
    this.recordEvent(SFSEvent.SPECTATOR_TO_PLAYER, ({ user }) => `sits ${seat(user)}`);
    this.recordEvent(SFSEvent.PLAYER_TO_SPECTATOR, ({ user }) => `stands ${seat(user)}`);
    this.recordEvent(SFSEvent.PUBLIC_MESSAGE, ({ sender, message }) => `${sender.name} says ${message}`);
    this.recordEvent(SFSEvent.EXTENSION_RESPONSE, ({ cmd, params }) =>
      `${cmd} ${readMessage(params)}`.trim(),
    );
  }

  private recordEvent(event: string, format: (event: SfsEvent) => string) {
    const listener = (data: SfsEvent) => {
      this.newLines.push(format(data));
      this.onNewLine();
    };
    this.sfs.addEventListener(event, listener, this);
  }

  /** Waits for a line of text. Returns all new lines up to and including that line. */
  async waitForLine(line: string | RegExp): Promise<string[]> {
    for (;;) {
      const lineIndex = this.newLines.findIndex((newLine) =>
        typeof line === 'string' ? newLine === line : line.test(newLine),
      );
      if (lineIndex >= 0) return this.newLines.splice(0, lineIndex + 1);
      await new Promise<void>((resolve) => (this.onNewLine = resolve));
    }
  }

  async connect() {
    this.sfs.connect();
    await this.waitForLine('connected');
  }

  login(name: string, message?: string) {
    this.sfs.send(new SFS.LoginRequest(name, '', createParameters(message), 'test'));
  }

  logout() {
    this.sfs.send(new SFS.LogoutRequest());
  }

  sendCommand(command: string, message?: string) {
    this.sfs.send(new SFS.ExtensionRequest(command, createParameters(message), this.sfs.lastJoinedRoom));
  }

  joinRoom(roomName: string) {
    this.sfs.send(new SFS.JoinRoomRequest(roomName));
  }

  leaveRoom() {
    this.sfs.send(new SFS.LeaveRoomRequest());
  }

  sendChat(text: string) {
    this.sfs.send(new SFS.PublicMessageRequest(text));
  }

  becomePlayer() {
    this.sfs.send(new SFS.SpectatorToPlayerRequest());
  }

  becomeSpectator() {
    this.sfs.send(new SFS.PlayerToSpectatorRequest());
  }
}

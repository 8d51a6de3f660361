import { SFS } from './library';

const { SFSEvent } = SFS;

type Room = InstanceType<typeof SFS.SFSRoom>;
type User = ReturnType<Room['getUserById']>;
type Parameters = InstanceType<typeof SFS.SFSObject>;

interface Event {
  readonly success: boolean;
  readonly reason: string;
  readonly errorMessage: string;
  readonly room: Room;
  readonly user: User;
  readonly sender: User;
  readonly message: string;
  readonly changedVars: readonly string[];
  readonly data: Parameters;
  readonly cmd: string;
  readonly params: Parameters;
}

const withMessage = (message?: string) => {
  const parameters = new SFS.SFSObject();
  if (message !== undefined) parameters.putText('m', Buffer.from(message).toString('base64'));
  return parameters;
};

const messageOf = (parameters: Parameters) =>
  parameters.containsKey('m') ? Buffer.from(parameters.get('m') as string, 'base64').toString() : '';

const values = (owner: User | Room, names: readonly string[]) =>
  names.map((name) => `${name}=${String(owner.getVariable(name)?.value)}`).join(' ');

const everything = (owner: User | Room) =>
  values(
    owner,
    owner.getVariables().map(({ name }) => name),
  );

/** A client that uses the game's network library and records each event as a short line of text. */
export class TestClient {
  readonly sfs: InstanceType<typeof SFS.SmartFox>;
  private heard: string[] = [];
  private onHeard = () => {};

  constructor(port: number) {
    this.sfs = new SFS.SmartFox({ host: '127.0.0.1', port, zone: 'test' });
    const seat = (user: User) => `${user.name} at ${user.getPlayerId(this.sfs.lastJoinedRoom)}`;
    this.on(SFSEvent.CONNECTION, ({ success }) => (success ? 'connected' : 'not connected'));
    this.on(SFSEvent.CONNECTION_LOST, ({ reason }) => `lost: ${reason}`);
    this.on(SFSEvent.LOGIN, ({ user, data }) => `login ${user.name} ${messageOf(data)}`);
    this.on(SFSEvent.LOGIN_ERROR, ({ errorMessage }) => `no login: ${errorMessage}`);
    this.on(SFSEvent.LOGOUT, () => 'logout');
    this.on(SFSEvent.ROOM_JOIN, ({ room }) => {
      const users = room.getUserList().map((user) => `${seat(user)} ${everything(user)}`);
      return `join ${room.name} ${everything(room)}: ${users.join(', ')}`;
    });
    this.on(SFSEvent.ROOM_JOIN_ERROR, ({ errorMessage }) => `no join: ${errorMessage}`);
    this.on(SFSEvent.ROOM_VARIABLES_UPDATE, ({ room, changedVars }) => `room ${values(room, changedVars)}`);
    this.on(
      SFSEvent.USER_VARIABLES_UPDATE,
      ({ user, changedVars }) => `${user.name} ${values(user, changedVars)}`,
    );
    this.on(SFSEvent.USER_ENTER_ROOM, ({ user }) => `enters ${seat(user)} ${everything(user)}`);
    this.on(SFSEvent.USER_EXIT_ROOM, ({ user }) => `leaves ${user.name}`);
    this.on(SFSEvent.SPECTATOR_TO_PLAYER, ({ user }) => `sits ${seat(user)}`);
    this.on(SFSEvent.PLAYER_TO_SPECTATOR, ({ user }) => `stands ${seat(user)}`);
    this.on(SFSEvent.PUBLIC_MESSAGE, ({ sender, message }) => `${sender.name} says ${message}`);
    this.on(SFSEvent.EXTENSION_RESPONSE, ({ cmd, params }) => `${cmd} ${messageOf(params)}`.trim());
  }

  private on(event: string, tell: (event: Event) => string) {
    const listener = (data: Event) => {
      this.heard.push(tell(data));
      this.onHeard();
    };
    this.sfs.addEventListener(event, listener, this);
  }

  /** Waits for a line of text. Returns all new lines up to and including that line. */
  async until(line: string | RegExp): Promise<string[]> {
    for (;;) {
      const end = this.heard.findIndex((each) =>
        typeof line === 'string' ? each === line : line.test(each),
      );
      if (end >= 0) return this.heard.splice(0, end + 1);
      await new Promise<void>((resolve) => (this.onHeard = resolve));
    }
  }

  async connect() {
    this.sfs.connect();
    await this.until('connected');
  }

  login(name: string, message?: string) {
    this.sfs.send(new SFS.LoginRequest(name, '', withMessage(message), 'test'));
  }

  logout() {
    this.sfs.send(new SFS.LogoutRequest());
  }

  command(command: string, message?: string) {
    this.sfs.send(new SFS.ExtensionRequest(command, withMessage(message), this.sfs.lastJoinedRoom));
  }

  join(room: string) {
    this.sfs.send(new SFS.JoinRoomRequest(room));
  }

  leave() {
    this.sfs.send(new SFS.LeaveRoomRequest());
  }

  say(text: string) {
    this.sfs.send(new SFS.PublicMessageRequest(text));
  }

  sit() {
    this.sfs.send(new SFS.SpectatorToPlayerRequest());
  }

  stand() {
    this.sfs.send(new SFS.PlayerToSpectatorRequest());
  }
}

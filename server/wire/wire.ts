import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { WebSocketServer, type WebSocket } from 'ws';
import { Line } from './line';
import { Member } from './member';
import {
  Action,
  COMPRESSED_FROM,
  decodePacket,
  encodePacket,
  MAX_BODY,
  readMessage,
  withMessage,
  type Packet,
} from './packets';
import { Place } from './place';
import {
  IN_ROOM_BEFORE,
  LOGGED_IN_BEFORE,
  NO_SUCH_ROOM,
  WireRefusal,
  type Admission,
  type Desk,
  type Program,
  type RoomPlan,
  type User,
  type Wire,
} from './types';
import { anArray, anInt, aShort, aString, field, Malformed, type Fields } from './values';

const PATH = '/BlueBox/websocket';

const LONGEST_TEXT = 1000;

/** Head and length come on top of the body. */
const MAX_PACKET = MAX_BODY + 5;

/**
 * Listens on this machine only; port 0 is any free one, a taken port is an error. The desk is made with the wire that
 * it will work with.
 */
export async function openWire(
  port: number,
  makeDesk: (wire: Wire) => Desk,
  now: () => number = Date.now,
): Promise<Wire> {
  const server = createServer();
  server.listen(port, '127.0.0.1');
  await once(server, 'listening');
  return new OpenWire(server, makeDesk, now);
}

class OpenWire implements Wire {
  readonly port: number;
  readonly users = new Map<string, Member>();
  readonly rooms = new Map<string, Place>();
  private readonly desk: Desk;
  private readonly sockets: WebSocketServer;
  private lastUser = 0;
  private lastRoom = 0;
  private isClosed = false;

  constructor(
    private readonly server: Server,
    makeDesk: (wire: Wire) => Desk,
    private readonly now: () => number,
  ) {
    this.port = (server.address() as AddressInfo).port;
    this.desk = makeDesk(this);
    this.sockets = new WebSocketServer({ server, path: PATH, maxPayload: MAX_PACKET });
    this.sockets.on('connection', (socket) => this.accept(socket));
    server.on('request', (request, response) => void this.answer(request, response));
  }

  /** What fails here costs this one request, and all games go on. */
  private async answer(request: IncomingMessage, response: ServerResponse) {
    response.setHeader('access-control-allow-origin', '*');
    try {
      await this.answerPage(request, response);
    } catch (error) {
      // Whoever has hung up meanwhile waits for nothing.
      if (request.complete) console.error(`${request.method} ${request.url} failed:`, error);
      response.writeHead(500).end();
    }
  }

  /** Pages of this machine may tell something too, and ask for pictures. */
  private async answerPage(request: IncomingMessage, response: ServerResponse) {
    const file = request.method === 'GET' && this.desk.picture?.(request.url ?? '');
    if (file) {
      const picture = await readFile(file);
      response.writeHead(200, { 'content-type': 'image/webp' }).end(picture);
      return;
    }
    let text = '';
    for await (const part of request) if ((text += String(part)).length > LONGEST_TEXT) break;
    const isHeard =
      request.method === 'POST' &&
      text.length <= LONGEST_TEXT &&
      (this.desk.post?.(request.url ?? '', text) ?? false);
    response.writeHead(isHeard ? 204 : 426).end();
  }

  createRoom(plan: RoomPlan) {
    if (this.rooms.has(plan.name)) throw new Error(`There is a room "${plan.name}" already`);
    const room = new Place(++this.lastRoom, plan, () => this.rooms.delete(plan.name));
    this.rooms.set(plan.name, room);
    return room;
  }

  employ(name: string, program: Program) {
    if (this.users.has(name)) throw new Error(`${name} is here already`);
    const user = new Member(++this.lastUser, name);
    user.program = program;
    this.users.set(name, user);
    return user;
  }

  forget(user: User) {
    if (user.isConnected || this.users.get(user.name) !== user) return;
    this.users.delete(user.name);
    (user as Member).room?.remove(user, encodePacket(Action.lost, { u: anInt(user.id) }));
  }

  close() {
    this.isClosed = true;
    for (const socket of this.sockets.clients) socket.terminate();
    return new Promise<void>((resolve) => {
      this.server.close(() => resolve());
      // Browsers also open some in advance.
      this.server.closeAllConnections();
    });
  }

  private accept(socket: WebSocket) {
    const line = new Line(socket, this.now);
    // Whoever breaks the rules of the socket itself is not waited for.
    socket.on('error', () => line.cut());
    socket.on('close', () => this.lose(line));
    socket.on('message', (data, isBinary) => {
      // What was under way when the line ended counts no more.
      if (!line.isOpen) return;
      this.atCostOf(line, () => {
        line.countPacket();
        if (!isBinary) throw new Malformed('Not binary');
        return this.hear(line, decodePacket(data as Buffer));
      });
    });
  }

  /** What fails here ends this one line, and all others go on. */
  private atCostOf(line: Line, work: () => unknown) {
    const fail = (error: unknown) => {
      if (error instanceof Malformed) console.warn(`A client was cut off: ${error.message}`);
      else console.error(`${line.doing} failed, and the line is cut:`, error);
      line.cut();
    };
    try {
      const result = work();
      if (result instanceof Promise) result.catch(fail);
    } catch (error) {
      fail(error);
    }
  }

  private lose(line: Line) {
    const { user } = line;
    if (!user || this.isClosed) return;
    line.user = null;
    user.line = null;
    line.doing = `Taking leave of ${user.name}`;
    this.atCostOf(line, () => this.desk.lost(user));
  }

  private hear(line: Line, { action, fields }: Packet) {
    if (action === Action.handshake)
      return line.send(action, {
        tk: aString(randomUUID()),
        ct: anInt(COMPRESSED_FROM),
        ms: anInt(MAX_BODY),
      });
    line.doing = 'A login';
    if (action === Action.login) return this.login(line, fields);
    // Before the login a client sends heartbeats, and would not understand an answer.
    if (!line.user) return;
    line.doing = `"${field(fields, 'c', 'string') ?? `Action ${action}`}" of ${line.user.name}`;
    try {
      this.serve(line, line.user, action, fields);
    } catch (error) {
      const isAnswered = action === Action.join || action === Action.sit || action === Action.stand;
      if (!(isAnswered && error instanceof WireRefusal)) throw error;
      line.refuse(action, error);
    }
  }

  private serve(line: Line, user: Member, action: number, fields: Fields) {
    const { desk } = this;
    if (action === Action.ping) return line.send(action);
    if (action === Action.logout) return this.logout(line, user);
    if (action === Action.join) return desk.join(user, this.findRoom(user, fields));

    // What he meant for a room that he has left for another comes too late.
    const room = field(fields, 'r', 'int') ?? -1;
    if (user.room && room !== -1 && room !== user.room.id) return;
    if (action === Action.command) {
      const command = field(fields, 'c', 'string');
      if (command) desk.command(user, command, readMessage(fields));
      return;
    }
    if (!user.room) return;
    if (action === Action.leave) desk.leave(user);
    if (action === Action.sit) desk.sit(user);
    if (action === Action.stand) desk.stand(user);
    if (action === Action.chat && field(fields, 't', 'byte') === 0)
      desk.chat(user, field(fields, 'm', 'string', 'text') ?? '');
  }

  private findRoom(user: User, fields: Fields) {
    const id = field(fields, 'i', 'int');
    const name = field(fields, 'n', 'string');
    const room = [...this.rooms.values()].find((each) => each.id === id || each.name === name);
    if (!room) throw new WireRefusal(NO_SUCH_ROOM, [name ?? String(id)]);
    if (room === user.room) throw new WireRefusal(IN_ROOM_BEFORE, [room.name]);
    return room.name;
  }

  private async login(line: Line, fields: Fields) {
    const name = field(fields, 'un', 'string') ?? '';
    if (line.user) return line.refuse(Action.login, new WireRefusal(LOGGED_IN_BEFORE, [name]));
    if (line.isEntering) return;
    line.isEntering = true;
    line.zone = field(fields, 'zn', 'string') ?? '';
    let admission: Admission;
    try {
      admission = await this.desk.login({ name, zone: line.zone, message: readMessage(fields) });
    } catch (error) {
      if (!(error instanceof WireRefusal)) throw error;
      return line.refuse(Action.login, error);
    } finally {
      line.isEntering = false;
    }
    if (line.isOpen) this.admit(line, admission);
  }

  private admit(line: Line, { name, message }: Admission) {
    const old = this.users.get(name)?.line;
    if (old) {
      old.dismiss('kick');
      this.lose(old);
    }
    const user = this.users.get(name) ?? new Member(++this.lastUser, name);
    this.users.set(name, user);
    user.line = line;
    line.user = user;
    line.send(Action.login, {
      id: anInt(user.id),
      un: aString(name),
      zn: aString(line.zone),
      pi: aShort(1),
      rs: aShort(0),
      rl: anArray([]),
      p: withMessage(message),
    });
    const { room } = user;
    this.desk.welcome(user, room && (() => user.room === room && room.show(user)));
  }

  private logout(line: Line, user: Member) {
    // The answer is the last that he hears.
    line.user = null;
    line.room = null;
    user.line = null;
    line.send(Action.logout, { zn: aString(line.zone) });
    try {
      this.desk.logout(user);
    } finally {
      this.forget(user);
    }
  }
}

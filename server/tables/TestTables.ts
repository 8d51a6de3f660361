import type { RoomVariables, UserVariables } from '#network/protocol/events';
import { decode, emptyRecord, encode, type MessageType } from '#network/protocol/codec';
import { routeOf } from '#network/protocol/routes';
import type { Answer, RequestData, Sendable, ServerCommand } from '#network/protocol/types';
import { createAnswering } from '../answers/answering';
import type { Caller } from '../answers/answers';
import { table } from '../answers/table';
import { CannotPay } from '../players/ledger';
import type { Entry } from '../players/types';
import type { Room, User } from '../wire/types';
import { createTables } from './tables';
import { CardPlayer, type Heard } from './CardPlayer';
import type { Terms } from './terms';
import type { TablePorts } from './types';

/** Keeps what its owner has heard. */
export class TestUser implements User {
  room: Room | null = null;
  seat = -1;
  variables: Partial<UserVariables> = {};
  isConnected = true;
  readonly heard: Heard[] = [];
  onHear: (message: Heard) => void = () => {};

  constructor(
    readonly id: number,
    readonly name: string,
  ) {}

  setVariables(changes: object) {
    this.variables = { ...this.variables, ...changes };
  }
  send(command: string, bytes?: Uint8Array) {
    if (!this.isConnected) return;
    const { answer, push } = routeOf(command);
    const type = (answer ?? push) as MessageType | null;
    const data = type && (bytes ? decode(type, bytes) : emptyRecord(type));
    const message = { command, data } as Heard;
    this.heard.push(message);
    this.onHear(message);
  }
  disconnect() {
    this.isConnected = false;
  }

  get commands() {
    return this.heard.map(({ command }) => command);
  }
  last<C extends ServerCommand>(command: C) {
    return this.heard.findLast((message) => message.command === command)?.data as Answer<C> | undefined;
  }
}

export class TestRoom implements Room {
  readonly id = 1;
  readonly name = 'Gin@500 #1';
  users: TestUser[] = [];

  constructor(public variables: Partial<RoomVariables>) {}

  setVariables(changes: object) {
    this.variables = { ...this.variables, ...changes };
  }
  join(user: TestUser, seat: number) {
    Object.assign(user, { room: this, seat });
    this.users.push(user);
  }
  leave(user: TestUser) {
    Object.assign(user, { room: null, seat: -1 });
    this.users = this.users.filter((other) => other !== user);
  }
  seat() {}
  send(command: string, message?: Uint8Array) {
    for (const user of this.users) user.send(command, message);
  }
  say() {}
}

interface Timer {
  readonly at: number;
  readonly step: () => void;
}

interface TestTerms {
  readonly terms?: Terms;
  readonly variables?: Partial<RoomVariables>;
}

/** A table with two players, 500 coins each and a clock that only moves when it is told to. */
export class TestTables {
  readonly coins = new Map([
    [1001, 500],
    [1002, 500],
  ]);
  readonly users = [new TestUser(1, '1001'), new TestUser(2, '1002')] as const;
  readonly room: TestRoom;
  readonly tables;
  #now = 0;
  readonly #timers = new Set<Timer>();
  readonly #games = new Set<string>();
  readonly #answer = createAnswering([table]);

  constructor(
    readonly gameType = 1,
    target = 10,
    { terms, variables, ...ports }: Partial<TablePorts> & TestTerms = {},
  ) {
    this.tables = createTables({
      players: {
        get: (userId) => ({ userId, coins: this.coins.get(userId)! }) as never,
        ledger: {
          has: () => false,
          book: () => true,
          hold: (game, stakes) => {
            const broke = stakes.find(({ userId, coins = 0 }) => this.coins.get(userId)! + coins < 0);
            if (broke) throw new CannotPay(broke.userId);
            this.#games.add(game);
            return this.#move(stakes);
          },
          settle: (game, prizes) => this.#games.delete(game) && this.#move(prizes),
        },
      },
      moments: { waits() {}, handBegins() {}, handEnds() {}, gameBegins() {}, gameEnds() {} },
      forget: (user) => this.room.leave(user as TestUser),
      clock: {
        now: () => this.#now,
        after: (seconds, step) => {
          const timer = { at: this.#now + 1000 * seconds, step };
          this.#timers.add(timer);
          return () => this.#timers.delete(timer);
        },
      },
      ...ports,
    });
    this.room = new TestRoom({ ba: 500, pl: 900, sc: target, ps: 2, ...variables });
    const own = this.tables.open(this.room, gameType, terms);
    for (const user of this.users) own.sit(user);
  }

  #move(entries: readonly Entry[]) {
    for (const { userId, coins = 0 } of entries) this.coins.set(userId, this.coins.get(userId)! + coins);
    return true;
  }

  /** Asks as the user's client does. */
  ask<C extends Sendable>(user: TestUser, command: C, request?: RequestData<C>) {
    const type = routeOf(command).request as MessageType | undefined;
    const bytes = type && request ? encode(type, request as object) : null;
    this.#answer({ user, tables: this.tables } as unknown as Caller, command, bytes);
  }

  /** From now on somebody plays for the user. */
  seat(user: TestUser, random: () => number) {
    const { gameType, room } = this;
    const player = new CardPlayer(
      {
        seat: user.seat,
        gameType,
        get ps() {
          return room.variables.ps;
        },
        ask: (command, request) => this.ask(user, command, request),
      },
      random,
    );
    user.onHear = (message) => player.hear(message);
    return player;
  }

  get isPlaying() {
    return [...this.tables.all].some(({ isPlaying }) => isPlaying);
  }

  readyBoth() {
    for (const user of this.users) this.ask(user, 'ready');
  }

  /** The next timer, if it is due within so many seconds. */
  step(within = Infinity) {
    const [next] = [...this.#timers].sort((a, b) => a.at - b.at);
    if (!next || next.at > this.#now + 1000 * within) return false;
    this.#timers.delete(next);
    this.#now = next.at;
    next.step();
    return true;
  }

  run(seconds: number) {
    const end = this.#now + 1000 * seconds;
    while (this.step((end - this.#now) / 1000));
    this.#now = end;
  }
}

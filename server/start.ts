import type { ClientCardId } from '#data/cards';
import { realTime, stoppable, type Clock } from './clock';
import { createDesk } from './desk';
import { openPlayers } from './players/players';
import type { Players } from './players/types';
import type { Times } from './referee/times';
import { SETTINGS, type Settings } from './settings';
import { Trouble } from './trouble';
import type { Wire } from './wire/types';
import { openWire } from './wire/wire';

export { UnusableFile } from './players/players';
export { describeSettings, readSettings, UnusableSetting } from './settings';

export interface ServerOptions {
  /** If it is taken, the next free one. 0 is any. */
  readonly port?: number;
  /** Where players are kept; ":memory:" forgets them. */
  readonly file?: string;
  /** A shuffled deck for each hand. */
  readonly deck?: () => readonly ClientCardId[];
  readonly clock?: Clock;
  /** How long things at a table take. */
  readonly times?: Partial<Times>;
  readonly settings?: Partial<Settings>;
}

export interface GameServer {
  readonly port: number;
  readonly players: Players;
  readonly trouble: Trouble;
  /** How many there are by now. */
  readonly rooms: number;
  readonly isOpen: boolean;
  /** Once it has ended, by itself or by `close`. */
  readonly closed: Promise<void>;
  close(): Promise<void>;
}

/** Opens the game server on this machine. */
export async function startServer({
  port = 9481,
  file = ':memory:',
  clock: givenClock = realTime,
  settings: changes,
  ...rules
}: ServerOptions = {}): Promise<GameServer> {
  const clock = stoppable(givenClock);
  const settings = { ...SETTINGS, ...changes };
  const trouble = new Trouble(() => void close());
  const players = openPlayers(file, clock.now, (moment) => trouble.watch(moment), settings);
  let wire: Wire | undefined;
  let isOpen = true;
  let end: (closing: Promise<void>) => void;
  const closed = new Promise<void>((done) => (end = done));
  async function shut() {
    clock.stop();
    await wire?.close();
    players.close();
  }
  const close = () => {
    if (isOpen) end(shut());
    isOpen = false;
    return closed;
  };
  try {
    const makeDesk = (wire: Wire) => createDesk({ wire, players, trouble, clock, settings, ...rules });
    wire = await openFrom(port, makeDesk, clock.now);
  } catch (error) {
    await close();
    throw error;
  }
  return {
    port: wire.port,
    players,
    trouble,
    closed,
    close,
    get rooms() {
      return wire.rooms.size;
    },
    get isOpen() {
      return isOpen;
    },
  };
}

async function openFrom(...[port, makeDesk, now]: Parameters<typeof openWire>): Promise<Wire> {
  try {
    return await openWire(port, makeDesk, now);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
    return openFrom(port + 1, makeDesk, now);
  }
}

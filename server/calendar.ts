import type { Told } from './messages';
import type { Settings } from './settings';
import type { TableClock } from './tables/types';

/** How an event runs: without a pause, or in turn with others. */
type Way = 'always' | 'in turn';

/** All events that run for some days, by the numbers that the game knows them by. */
const EVENTS = {
  digging: { id: 2, way: 'in turn' },
  joyPark: { id: 4, way: 'in turn' },
  balloon: { id: 5, way: 'in turn' },
  pet: { id: 6, way: 'in turn' },
  snake: { id: 7, way: 'in turn' },
  goldPromotion: { id: 8, way: 'always' },
  treasurePromotion: { id: 9, way: 'always' },
  booster: { id: 10, way: 'always' },
} as const satisfies Record<string, { readonly id: number; readonly way: Way }>;

export type EventName = keyof typeof EVENTS;

const names = Object.keys(EVENTS) as EventName[];
const inTurn = names.filter((name) => EVENTS[name].way === 'in turn');

/** So many of those that take turns are open side by side. */
const AT_ONCE = 2;
const THREE_DAYS = 3 * 86_400;

/** One time that an event runs, in seconds since the epoch. Its start tells it from all others. */
export interface Run {
  readonly start: number;
  readonly end: number;
}

/** When which event is open. All of it follows from the time. */
export class Calendar {
  readonly #forced: readonly string[];
  readonly #isClosed: boolean;

  constructor(
    private readonly clock: TableClock,
    { events }: Settings,
  ) {
    this.#isClosed = events === 'none';
    this.#forced = events === 'all' ? names : events.split(',').filter((name) => name && name !== 'none');
    const unknown = this.#forced.find((name) => !Object.hasOwn(EVENTS, name));
    if (unknown) throw new Error(`There is no event "${unknown}", only ${names.join(', ')}`);
  }

  get #turn() {
    return Math.floor(this.clock.now() / 1000 / THREE_DAYS);
  }

  /** The three days that all events share which are open now. */
  get now(): Run {
    return { start: this.#turn * THREE_DAYS, end: (this.#turn + 1) * THREE_DAYS };
  }

  /** Null while the event is closed. */
  runOf(name: EventName): Run | null {
    if (this.#isClosed) return null;
    const place = (inTurn.indexOf(name) - this.#turn * AT_ONCE) % inTurn.length;
    const isOpen =
      this.#forced.includes(name) ||
      EVENTS[name].way === 'always' ||
      (place + inTurn.length) % inTurn.length < AT_ONCE;
    return isOpen ? this.now : null;
  }

  /** As the lobby hears it. */
  list(): Told<'getAllAct'> {
    return {
      actInfo: names.flatMap((name) => {
        const run = this.runOf(name);
        return run ? { actId: EVENTS[name].id, startTime: run.start, endTime: run.end } : [];
      }),
    };
  }
}

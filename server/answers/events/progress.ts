import type { EventName } from '../../calendar';
import type { Player } from '../../players/types';
import { Refusal, type Caller, type House } from '../answers';

/** How far somebody has come in an event. */
export type Progress = Readonly<Record<string, unknown>> & {
  /** By its start: each new run of an event begins with nothing. */
  readonly run: number;
};

const FROM_LEVEL = 3;

/**
 * What one event keeps of its players. Who has come far enough takes part while it is open; what he has there changes
 * only within a booking, so that it stands or falls with what it cost or paid.
 */
export function createProgress<P extends Record<string, unknown>>(
  event: EventName,
  beginning: P,
  /** What is spent there. */
  currency?: keyof P,
) {
  type Own = Readonly<P> & Progress;

  /** As it is now, or was when the event closed. */
  function last({ calendar, settings }: House, { events }: Player): Own {
    const kept = events[event] as Own | undefined;
    const run = calendar.runOf(event)?.start ?? kept?.run ?? 0;
    if (kept?.run === run) return { ...beginning, ...kept };
    return { ...beginning, ...(currency && { [currency]: settings.eventItems }), run };
  }

  const find = (house: House, player: Player) =>
    house.calendar.runOf(event) && player.level >= FROM_LEVEL ? last(house, player) : null;

  return {
    last,
    /** For who takes part. */
    find,
    /** For whoever asks for something that takes an open event. */
    need(caller: Caller): Own {
      const own = find(caller, caller.player);
      if (!own) throw new Refusal(null, 'This event is over.');
      return own;
    },
    /** In seconds since the epoch; 0 while it is closed. */
    endOf: ({ calendar }: House) => calendar.runOf(event)?.end ?? 0,
    change({ players }: House, { userId }: Player, own: Own) {
      players.change(userId, { events: { ...players.get(userId).events, [event]: own } });
    },
  };
}

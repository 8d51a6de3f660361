/** So many kinds of dragons hatch, one after the other. */
export const KINDS = 7;

/** The kinds of what hatches them. */
export const ELEMENTS = [1, 2, 3, 4, 5];

/** What an egg is hatched with. */
export const HATCHED_WITH = { ELEMENTS: 1, DIAMONDS: 2 } as const;

/** Seconds until the coins of all mines are asked for again. */
export const REFRESH_TIME = 60;

/** Of one dragon, as the server has counted it. */
interface Count {
  readonly gold: number | null;
  /** When, in seconds since the epoch. */
  readonly updateTime: number | null;
}

/** What the mine of a kind of dragon brings. */
interface Yield {
  /** Seconds for each step, and what comes with it. */
  readonly singleTime: number | null;
  readonly singleGold: number | null;
  readonly goldLimit: number | null;
}

/** What lies in a dragon's mine by now. Without a time for its steps it brings nothing more. */
export function getMinedGold(
  { gold, updateTime }: Count,
  { singleTime, singleGold, goldLimit }: Yield,
  now: number,
) {
  const steps = singleTime ? Math.max(0, Math.floor((now - (updateTime ?? 0)) / singleTime)) : 0;
  return Math.min(steps * (singleGold ?? 0) + (gold ?? 0), goldLimit ?? 0);
}

/** Seconds that the present step has gone on for. */
export const phaseOf = ({ updateTime }: Count, { singleTime }: Yield, now: number) =>
  singleTime ? Math.max(0, now - (updateTime ?? 0)) % singleTime : 0;

/** A place for one dragon in the valley. Dragons in the background are drawn smaller. */
export interface Spot {
  readonly x: number;
  readonly y: number;
  readonly scale: number;
}

/** The places for dragons, from the front of the valley to the back. */
// prettier-ignore
export const SPOTS: readonly Spot[] = ([
  [-275, -110, 0.75], [0, -110, 0.75], [275, -110, 0.75],
  [-432, -70, 0.71], [-157, -44, 0.72], [91, -23, 0.72], [326, -38, 0.72],
  [-480, 2, 0.68], [-203, 4, 0.68], [-44, 22, 0.68], [158, 42, 0.68], [378, 20, 0.68],
  [-395, 83, 0.65], [-159, 108, 0.65], [44, 132, 0.65], [244, 97, 0.65], [455, 85, 0.65],
  [-100, 175, 0.63],
  [-326, 178, 0.62], [-185, 228, 0.62], [75, 217, 0.62], [270, 176, 0.62], [495, 161, 0.62],
] as const).map(([x, y, scale]) => ({ x, y, scale }));

/** Returns a random entry for which `matches` returns true, or null if there is none. */
export function pickRandom<T>(entries: readonly T[], matches: (entry: T) => boolean): T | null {
  // Search from a random entry to the end, and then from the start.
  const start = Math.floor(Math.random() * entries.length);
  return entries.slice(start).find(matches) ?? entries.slice(0, start).find(matches) ?? null;
}

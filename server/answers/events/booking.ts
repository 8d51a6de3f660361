import type { Caller } from '../answers';
import { bookFor } from '../booking';
import type { Goods } from '../items';

/** A whole number, both ends included. */
export const within = (least: number, most: number) => least + Math.floor(Math.random() * (most - least + 1));

const LOWEST_STAKE = 500;
const HIGHEST_STAKE = 1_000_000;

/** What a game brings: the more, the more is played for. */
export function byStake(stake: number, least: number, most: number) {
  const height = Math.log(stake / LOWEST_STAKE) / Math.log(HIGHEST_STAKE / LOWEST_STAKE);
  return Math.round(least + (most - least) * Math.min(Math.max(height, 0), 1));
}

export const pick = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)]!;

/** Books what somebody has won in an event together with what it changes, once. */
export const book = (caller: Caller, cause: string, goods: Goods, also: () => void) =>
  bookFor(caller, `${cause} of ${caller.player.userId}`, goods, also);

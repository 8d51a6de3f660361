import type { Caller } from '../answers';
import type { Goods } from '../items';
import { tellSuits } from '../suits';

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

/** Books what somebody has won together with what it changes, once, and shows him his new balance. */
export function book(
  { players, player: { userId }, user }: Caller,
  cause: string,
  { coins, diamonds, traits }: Goods,
  also: () => void,
) {
  const isNew = players.ledger.book(`${cause} of ${userId}`, [{ userId, coins, diamonds }], () => {
    if (traits) players.change(userId, traits);
    also();
  });
  const after = players.get(userId);
  if (isNew && (coins || diamonds)) user.setVariables({ cp: after.coins, dia: after.diamonds });
  if (isNew && traits?.suits) tellSuits(user, after);
  return isNew;
}

import type { Caller } from '../answers';
import type { Goods } from '../items';
import { tellSuits } from '../suits';

/** A whole number, both ends included. */
export const within = (least: number, most: number) => least + Math.floor(Math.random() * (most - least + 1));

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

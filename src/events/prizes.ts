import { GameUtils } from '#framework/util/GameUtils';

/** What can be won, by the numbers that the server gives it. */
const PICTURES: Readonly<Record<number, string>> = {
  1: 'pile/coins-3',
  2: 'pile/diamonds-2',
  3: 'prize/auto-sort',
  4: 'prize/private-table',
  8: 'prize/discard-reader',
};
const MONEY = [1, 2];
const FACE = 10;

/** Something won, as a prize panel shows it. */
export interface Prize {
  readonly picture: string;
  readonly text: string;
}

/** Null for what no panel can show. */
export function toPrize(key: number | null, value: number | null): Prize | null {
  if (key === FACE) return { picture: `avatar/${value}`, text: 'Avatar' };
  const picture = PICTURES[key ?? 0];
  if (!picture) return null;
  const amount = value ?? 0;
  if (MONEY.includes(key!)) return { picture, text: GameUtils.formatNumberWithRules(amount) };
  return { picture, text: amount > 1 ? `${amount} Days` : '1 Day' };
}

export const toPrizes = (list: readonly { key: number | null; value: number | null }[]) =>
  list.flatMap(({ key, value }) => toPrize(key, value) ?? []);

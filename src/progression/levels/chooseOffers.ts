import type { S2C_GetLevelPromotionInfo } from '#network/protocol/generated/messages';

/** Data of a player who has reached a new level. It decides which offers the player can get. */
interface Buyer {
  readonly level: number;
  readonly vipPoints: number;
  readonly coins: number;
}

/**
 * Returns the numbers of the offers that fit the player, or an empty array if this level has none. The caller picks one
 * of them at random.
 */
export function chooseOffers(
  { levelGoodList, vPointGoodList, chipsGoodList }: S2C_GetLevelPromotionInfo,
  { level, vipPoints, coins }: Buyer,
): number[] {
  const keyOf = ({ key }: { readonly key: number | null }) => key ?? 0;
  const levels = Object.values(levelGoodList);
  // Levels after the last entry of the list use that entry. Any other level needs its own entry.
  const isBetween = levels.some((row) => keyOf(row) > level);
  const onLevel = isBetween ? levels.find((row) => keyOf(row) === level) : levels.at(-1);
  const byPoints = Object.values(vPointGoodList).find((row) => keyOf(row) > vipPoints);
  const suiting = Object.values(byPoints?.valueList ?? {});
  const offers = Object.values(onLevel?.valueList ?? {}).filter(
    (offer) => !suiting.length || suiting.includes(offer),
  );
  const byCoins = Object.values(chipsGoodList).find((row) => keyOf(row) <= coins);
  const count = Object.values(byCoins?.valueList ?? {})[0] ?? Infinity;
  return offers.toReversed().slice(0, count);
}

import type { S2C_GetLevelPromotionInfo } from '#network/protocol/generated/messages';

/** Everything that decides what somebody is offered on a new level. */
interface Buyer {
  readonly level: number;
  readonly vipPoints: number;
  readonly coins: number;
}

/** The numbers of the offers that suit the player, of which chance takes one. Empty when this level has none. */
export function chooseOffers(
  { levelGoodList, vPointGoodList, chipsGoodList }: S2C_GetLevelPromotionInfo,
  { level, vipPoints, coins }: Buyer,
): number[] {
  const keyOf = ({ key }: { readonly key: number | null }) => key ?? 0;
  const levels = Object.values(levelGoodList);
  // From the last row on there are offers on every level.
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

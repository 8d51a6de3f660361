import type { S2C_GetLevelPromotionInfo } from '#network/protocol/generated/messages';

/** Data about a player who has reached a new level. It determines which offers they can get. */
interface Buyer {
  readonly level: number;
  readonly vipPoints: number;
  readonly coins: number;
}

/**
 * Returns the numbers of the offers for this player, or an empty array if there are none for this level. The caller
 * picks one of them at random.
 */
export function chooseOffers(
  { levelGoodList, vPointGoodList, chipsGoodList }: S2C_GetLevelPromotionInfo,
  { level, vipPoints, coins }: Buyer,
): number[] {
  const getKey = ({ key }: { readonly key: number | null }) => key ?? 0;
  const levelEntries = Object.values(levelGoodList);
  // Levels beyond the end of the list use its last entry. All other levels need an entry of their own.
  const hasLaterEntry = levelEntries.some((entry) => getKey(entry) > level);
  const levelEntry = hasLaterEntry
    ? levelEntries.find((entry) => getKey(entry) === level)
    : levelEntries.at(-1);
  const vipEntry = Object.values(vPointGoodList).find((entry) => getKey(entry) > vipPoints);
  const vipOffers = Object.values(vipEntry?.valueList ?? {});
  const offers = Object.values(levelEntry?.valueList ?? {}).filter(
    (offer) => !vipOffers.length || vipOffers.includes(offer),
  );
  const coinsEntry = Object.values(chipsGoodList).find((entry) => getKey(entry) <= coins);
  const maxOffers = Object.values(coinsEntry?.valueList ?? {})[0] ?? Infinity;
  return offers.toReversed().slice(0, maxOffers);
}

import type { GameCore } from '#core/GameCore';
import { findItem } from '#core/suits/ownership';
import { getSuitItemIds } from '#rules/features/suits';

/** Table designs that are sold for real money. Purchases refer to them by index, so their order must not change. */
export const DESIGNS_FOR_MONEY: readonly {
  readonly designId: number;
  readonly product: string;
  readonly price: string;
}[] = [
  { designId: 8, product: 'halloweensuit', price: '$2.99' },
  { designId: 9, product: 'thanksgivingsuit', price: '$4.99' },
  { designId: 16, product: 'eastersuit', price: '$9.99' },
];

export const DESIGNS_FOR_DIAMONDS: readonly number[] = [1, 3, 4, 5, 6, 7];

const PURCHASE_HINT = ' / Get it by Purchasing suit';

const ORIGIN_TEXTS: Readonly<Record<number, string>> = {
  1: 'Get for Free',
  2: 'Reward of Completing first Collection Set',
  5: 'Unlock with Diamonds',
  7: 'Unlock with Diamonds',
  8: `Get it free from Halloween event${PURCHASE_HINT}`,
  9: `Get it free from Thanksgiving Giveaway${PURCHASE_HINT}`,
  10: 'Get it free from Christmas Party',
  14: 'Get it free from Spring Field Outing',
  15: 'Get it from Opera Season (Worth $9.99)',
  16: `Get it free from Easter Party${PURCHASE_HINT}`,
};

const findTableScene = (gameCore: GameCore, designId: number) =>
  findItem(gameCore, 0, getSuitItemIds(designId)[0]!);

/** Returns the VIP level that unlocks a table design, or 0 if no VIP level does. */
export const getRequiredVipLevel = (gameCore: GameCore, designId: number) =>
  designId >= 11 && designId <= 13 ? Math.floor(Number(findTableScene(gameCore, designId)?.other1 ?? 0)) : 0;

/** Returns a short description of how to get a table design, or an empty string if there is none. */
export function describeOrigin(gameCore: GameCore, designId: number) {
  const vipLevel = getRequiredVipLevel(gameCore, designId);
  if (vipLevel) return `Reach VIP${vipLevel} to unlock.`;
  const level = findTableScene(gameCore, designId)?.level;
  return ORIGIN_TEXTS[designId] ?? (level ? `Unlock at level ${level} / Unlock with Diamonds` : '');
}

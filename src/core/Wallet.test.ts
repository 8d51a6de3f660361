import { expect, it } from 'vitest';
import { GameData } from '#data/GameData';
import { chooseOffers } from './Wallet';

const packs = (kind: 'coins' | 'diamonds') =>
  GameData.facebookSkuDetails.filter(({ id }) => id.includes('diamonds') === (kind === 'diamonds'));

it.each([
  { kind: 'coins', amount: 0, offers: [100_000, 1_400_000] },
  { kind: 'coins', amount: 500_000, offers: [600_000, 1_400_000] },
  { kind: 'coins', amount: 1_000_000, offers: [1_400_000, 3_000_000] },
  { kind: 'coins', amount: 2_000_000, offers: [3_000_000, 9_000_000] },
  { kind: 'coins', amount: 50_000_000, offers: [9_000_000, 30_000_000] },
  { kind: 'diamonds', amount: 100, offers: [260, 550] },
  { kind: 'diamonds', amount: 2000, offers: [3200, 7000] },
] as const)('who lacks $amount $kind is offered $offers', ({ kind, amount, offers }) => {
  expect(chooseOffers(packs(kind), amount).map(({ count }) => Number(count))).toEqual(offers);
});

it('a store with few packs, or none, offers what it has', () => {
  const [pack] = packs('coins');
  expect(chooseOffers([pack!], 5)).toEqual([pack, pack]);
  expect(chooseOffers([], 5)).toEqual([]);
});

import { getPacks } from '#core/money/packs';
import { chooseOffers } from '#core/money/Wallet';
import type { Samples } from '../sample';

export default {
  CHIPS_NOT_ENOUGH_TWO_ITEM: {
    data: { products: chooseOffers(getPacks('coins'), 120_000), needed: 250_000 },
  },
  'CHIPS_NOT_ENOUGH_TWO_ITEM (no amount)': {
    data: { products: chooseOffers(getPacks('coins'), 20_000_000), needed: null },
  },
  'CHIPS_NOT_ENOUGH_TWO_ITEM (no store)': { data: { products: [], needed: null } },
  DIAMOND_NOT_ENOUGH_TWO_ITEM: {
    player: ({ trProfile }) => (trProfile.nGems = 365),
    data: { products: chooseOffers(getPacks('diamonds'), 300), needed: 600 },
  },
} satisfies Samples;

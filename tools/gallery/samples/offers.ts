import { getPacks } from '#core/money/packs';
import { chooseOffers } from '#core/money/Wallet';
import type { BankAlert } from '#store/BankAlert';
import type { AdBonusPopUp } from '#store/videos/AdBonusPopUp';
import type { RezUrideGetSuitByVideoRewardView } from '#store/videos/RezUrideGetSuitByVideoRewardView';
import type { Samples, Told } from '../sample';

const price = (id: number, type: number, time: number, amount: number) => ({ id, type, time, amount });

const PRICES: Told = [
  'exhangelist',
  {
    list: [
      ...[price(1, 1, 3, 30), price(2, 1, 7, 70), price(3, 1, 30, 250)],
      ...[price(4, 2, 7, 30), price(5, 2, 30, 70), price(6, 2, -1, 300)],
      ...[price(9, 5, 1, 30), price(10, 5, 7, 210)],
    ],
  },
];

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
  TOKEN_NOT_ENOUGH_TWO_ITEM: {
    player: ({ trProfile }) => (trProfile.nTokens = 600),
    data: getPacks('tokens').at(-1),
  },
  'TOKEN_NOT_ENOUGH_TWO_ITEM (no price)': { player: ({ trProfile }) => (trProfile.nTokens = 600) },
  GIN_RUMMY_TOKEN_STORE_VIEW: { player: ({ trProfile }) => (trProfile.nTokens = 12_400) },
  BANK_ALERT: {
    act: (view: BankAlert) =>
      view.updateUI('Your transaction is not successful,\nplease try again.', 'Purchase Failed', 'Try Again'),
  },
  AD_BONUS_POPUP: { act: (view: AdBonusPopUp) => view.setAdBonusAmount(10_000) },
  AD_FREE_CHIP_POPUP: {},
  AD_FREE_GEM_POPUP: {},
  AD_FREE_TOKEN_POPUP: {},
  GIN_RUMMY_BUY_AUTOSORT: { before: [PRICES] },
  GIN_RUMMY_BUY_PRIVATE: { before: [PRICES] },
  GIN_RUMMY_BUY_DISCARD: { before: [PRICES] },
  DISCARD_PROMOTE_VIEW: {},
  REMOVE_ADS_TIP: {},
  GIN_RUMMY_GET_SUIT_BY_VIDEO: {},
  GIN_RUMMY_GET_SUIT_BY_VIDEO_REWARD: {
    act: (view: RezUrideGetSuitByVideoRewardView) => view.setRewardIndex(3, 3),
  },
} satisfies Samples;

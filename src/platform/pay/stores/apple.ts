import { GameData } from '#data/GameData';
import { settings } from '#data/settings';
import { callIOS } from '#framework/native/callNative';
import { Base64 } from '#framework/util/Base64';
import type { Delivery, Store } from './Store';

const allIds = () => [
  ...GameData.iOSSkuIDList,
  ...GameData.iOSSkuTokenIDList,
  ...GameData.promotionSkuIDList,
  ...GameData.fesitivalSkuIDList,
  ...GameData.iOSNovicePackSkuIDList,
  ...GameData.iOSUnlockSkuIDList,
  ...GameData.iOSExtraSkuIDList,
];

/** Receipts are sealed, but name their product in plain letters. */
function findProduct(receipt: string) {
  try {
    const text = Base64.decode(receipt);
    const tokensFirst = [...GameData.iOSSkuTokenIDList, ...allIds()];
    return tokensFirst.find((id) => text.includes(id)) ?? '';
  } catch {
    return '';
  }
}

/** What the game cannot read the server can. Without a receipt there is nothing to show it. */
export function readApple(receipt: string | null, transactionId: string): Delivery | null {
  if (!receipt) return null;
  const claim = ['iosBuy', { purchase_data: receipt, istest: false, cn: 'USD' }] as const;
  return { order: transactionId, product: findProduct(receipt), claim, receipt: transactionId };
}

export const apple: Store = {
  ids: {
    main: GameData.iOSSkuIDList,
    tokens: GameData.iOSSkuTokenIDList,
    suits: GameData.iOSUnlockSkuIDList,
  },
  /** Builds for testing hosts leave it alone. */
  get isOpen() {
    return !settings.server.TARV_HOST_TEST;
  },
  isTrusted: true,
  start: ({ product }) => callIOS('InAppPurchaseUtil', 'buyProduct:inQuantity:', product.id, '1'),
  finish({ receipt }) {
    if (apple.isOpen) callIOS('InAppPurchaseUtil', 'finishTransaction:', receipt);
  },
  // It repeats them by itself.
  listUnfinished() {},
  askPrices(more, isNewForm) {
    const ids = [...allIds(), ...more].join(',');
    if (apple.isOpen) callIOS('InAppPurchaseUtil', isNewForm ? 'getNewSkuDetails:' : 'getSkuDetails:', ids);
  },
};

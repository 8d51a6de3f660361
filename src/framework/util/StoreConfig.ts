import { runtime } from '#data/Config';
import { LogUtil } from './LogUtil';

/** A product as its store describes it: each store has fields of its own. */
export interface SkuDetail {
  productId?: string;
  /** Begins with the amount that is sold. */
  title?: string;
  sku?: string;
  price?: string | number;
  priceTxt?: string | number;
  currency?: string;
  price_currency_code?: string;
  priceCurrencyCode?: string;
  pricenum?: number;
  price_amount_micros?: number;
  priceAmountMicros?: number;
  oneTimePurchaseOfferDetails?: {
    formattedPrice: string;
    priceCurrencyCode: string;
    priceAmountMicros?: number;
  };
}

/** Stores send one JSON text for each product, joined by "|". */
export function parseProducts(text: string): SkuDetail[] {
  return text.split('|').flatMap((row) => {
    if (!row) return [];
    try {
      return [{ ...(JSON.parse(row) as SkuDetail) }];
    } catch {
      LogUtil.warn('StoreConfig', `Not a product: ${row}`);
      return [];
    }
  });
}

const convert = (text: string, change: (row: SkuDetail) => Partial<SkuDetail>) =>
  parseProducts(text)
    .map((row) => JSON.stringify({ ...row, ...change(row) }))
    .join('|');

/** The price as a number, in the store's own currency. */
export function priceOf(row: SkuDetail) {
  if (runtime.os === 'iOS') return row.pricenum;
  if (runtime.os !== 'Android') return row.price;
  const micros =
    row.price_amount_micros ?? row.oneTimePurchaseOfferDetails?.priceAmountMicros ?? row.priceAmountMicros;
  return micros === undefined ? row.price : micros / 1_000_000;
}

/** What the apps' stores say of the products, in one shape for all of them. */
export const StoreConfig = {
  /** In the order in which they were first reported. */
  nativeSkuList: [] as SkuDetail[],

  changeForNewBilling: (text: string) =>
    convert(text, ({ oneTimePurchaseOfferDetails: offer }) =>
      offer
        ? {
            price: offer.formattedPrice,
            priceTxt: offer.formattedPrice,
            currency: offer.priceCurrencyCode,
            price_currency_code: offer.priceCurrencyCode,
          }
        : {},
    ),

  changeForCatapultBilling: (text: string) =>
    convert(text, ({ sku, price, priceCurrencyCode }) => ({
      productId: sku,
      priceTxt: price,
      currency: priceCurrencyCode,
      price_currency_code: priceCurrencyCode,
    })),

  /** The first report of a product stays. */
  onGetSkuDetails(text: string) {
    const list = StoreConfig.nativeSkuList;
    for (const row of parseProducts(text)) {
      const isNew = row.productId && !list.some(({ productId }) => productId === row.productId);
      if (isNew) list.push({ ...row, price: priceOf(row) });
    }
    for (const row of list) LogUtil.debug('StoreConfig', row);
  },

  /** For reports of purchases. */
  getProductInfoById(id: string) {
    const product = StoreConfig.nativeSkuList.find(({ productId }) => productId === id);
    return { price: product?.price ?? 0.01, currency_code: product?.price_currency_code ?? 'USD' };
  },
};

import { runtime } from '#data/Config';
import { LogUtil } from './LogUtil';

/** A product's details, as sent by its store. Each store uses different fields. */
export interface SkuDetail {
  productId?: string;
  /** Begins with the amount, as in "17000000 coins". */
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

/** Parses a store's list of products, which consists of JSON objects separated by "|". Invalid objects are skipped. */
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

const convertProducts = (text: string, change: (row: SkuDetail) => Partial<SkuDetail>) =>
  parseProducts(text)
    .map((row) => JSON.stringify({ ...row, ...change(row) }))
    .join('|');

/** Returns the price as a number, in the store's currency. */
export function getNumericPrice(row: SkuDetail) {
  if (runtime.os === 'iOS') return row.pricenum;
  if (runtime.os !== 'Android') return row.price;
  const micros =
    row.price_amount_micros ?? row.oneTimePurchaseOfferDetails?.priceAmountMicros ?? row.priceAmountMicros;
  return micros === undefined ? row.price : micros / 1_000_000;
}

/** Product details from the app stores, converted to one format. */
export const StoreConfig = {
  /** Products, in the order the store first reported them. */
  nativeSkuList: [] as SkuDetail[],

  changeForNewBilling: (text: string) =>
    convertProducts(text, ({ oneTimePurchaseOfferDetails: offer }) =>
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
    convertProducts(text, ({ sku, price, priceCurrencyCode }) => ({
      productId: sku,
      priceTxt: price,
      currency: priceCurrencyCode,
      price_currency_code: priceCurrencyCode,
    })),

  /** Adds new products. Known products keep their first details. */
  onGetSkuDetails(text: string) {
    const list = StoreConfig.nativeSkuList;
    for (const row of parseProducts(text)) {
      const isNew = row.productId && !list.some(({ productId }) => productId === row.productId);
      if (isNew) list.push({ ...row, price: getNumericPrice(row) });
    }
    for (const row of list) LogUtil.debug('StoreConfig', row);
  },

  /** Returns a price and currency for purchase reports. The default is 0.01 USD. */
  getProductInfoById(id: string) {
    const product = StoreConfig.nativeSkuList.find(({ productId }) => productId === id);
    return { price: product?.price ?? 0.01, currency_code: product?.price_currency_code ?? 'USD' };
  },
};

import { runtime } from '#data/Config';
import { LogUtil } from '#framework/util/LogUtil';
import { parseProducts, getNumericPrice } from '#framework/util/StoreConfig';

export interface SkuPrice {
  readonly id: string;
  readonly price: number;
  /** The price as formatted by the store, to be shown to the player. */
  readonly priceTxt: string;
  readonly currency: string;
}

/** Default prices for browsers, which have no app store. */
const defaultPrices = [
  { id: 'inapp.diamond.10', price: 0.99, priceTxt: '$0.99', currency: 'USD' },
  { id: 'inapp.diamond.20', price: 1.99, priceTxt: '$1.99', currency: 'USD' },
  { id: 'inapp.diamond.30', price: 4.99, priceTxt: '$4.99', currency: 'USD' },
];

const reportedPrices = new Map<string, SkuPrice>();

export function findPrice(productId: string): SkuPrice | null {
  const hasStore = runtime.os === 'Android' || runtime.os === 'iOS';
  const price =
    reportedPrices.get(productId) ?? (hasStore ? null : defaultPrices.find(({ id }) => id === productId));
  return price ?? null;
}

/**
 * Saves the prices from a store's answer, replacing older ones. Answers from Android stores must first be converted by
 * `StoreConfig`.
 */
export function savePrices(productsJson: string) {
  for (const product of parseProducts(productsJson)) {
    if (!product.productId) continue;
    const [priceTxt, currency] =
      runtime.os === 'iOS'
        ? [product.price, product.price_currency_code]
        : [product.priceTxt, product.currency];
    const skuPrice = {
      id: product.productId,
      price: getNumericPrice(product),
      priceTxt,
      currency,
    } as SkuPrice;
    reportedPrices.set(skuPrice.id, skuPrice);
    LogUtil.debug('IPay', skuPrice);
  }
}

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { runtime } from '#data/Config';
import { StoreConfig } from './StoreConfig';

const rows = (...products: object[]) => products.map((product) => JSON.stringify(product)).join('|');

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

afterEach(() => {
  runtime.os = 'Browser';
  StoreConfig.nativeSkuList.length = 0;
  vi.restoreAllMocks();
});

it.each([
  ['Android', { price_amount_micros: 4_990_000 }, 4.99],
  ['Android', { priceAmountMicros: 4_990_000, price: '$4.99' }, 4.99],
  ['Android', { oneTimePurchaseOfferDetails: { priceAmountMicros: 4_990_000 }, price: '$4.99' }, 4.99],
  ['Android', { price: 4.99 }, 4.99],
  ['iOS', { pricenum: 4.99, price: '$4.99' }, 4.99],
] as const)('reads the price that %s reports in %j', (os, fields, price) => {
  runtime.os = os;
  StoreConfig.onGetSkuDetails(rows({ productId: 'a', price_currency_code: 'EUR', ...fields }));
  expect(StoreConfig.getProductInfoById('a')).toEqual({ price, currency_code: 'EUR' });
});

it('keeps the first details of each product, and ignores invalid ones', () => {
  runtime.os = 'Android';
  StoreConfig.onGetSkuDetails(`${rows({ productId: 'a', price: 1 })}|{"productId":|null||`);
  StoreConfig.onGetSkuDetails(rows({ productId: 'a', price: 2 }, { productId: 'b', price: 3 }));
  expect(['a', 'b', 'c'].map((id) => StoreConfig.getProductInfoById(id).price)).toEqual([1, 3, 0.01]);
});

it('converts the different answers of the stores to one format', () => {
  const shape = { price: '$1.99', priceTxt: '$1.99', currency: 'EUR', price_currency_code: 'EUR' };
  const offer = { formattedPrice: '$1.99', priceCurrencyCode: 'EUR' };
  const old = rows({ productId: 'b', price: '$5' });
  const [changed, same] = StoreConfig.changeForNewBilling(
    `${rows({ productId: 'a', oneTimePurchaseOfferDetails: offer })}|${old}`,
  ).split('|');
  expect(JSON.parse(changed!)).toMatchObject({ productId: 'a', ...shape });
  expect(same).toBe(old);
  const other = rows({ sku: 'a', price: '$1.99', priceCurrencyCode: 'EUR' });
  expect(JSON.parse(StoreConfig.changeForCatapultBilling(other))).toMatchObject({ productId: 'a', ...shape });
});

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
] as const)('reads the price from %s product details in the format %j', (os, fields, price) => {
  runtime.os = os;
  StoreConfig.onGetSkuDetails(rows({ productId: 'a', price_currency_code: 'EUR', ...fields }));
  expect(StoreConfig.getProductInfoById('a')).toEqual({ price, currency_code: 'EUR' });
});

it('keeps the first valid price received for each product', () => {
  runtime.os = 'Android';
  StoreConfig.onGetSkuDetails(`${rows({ productId: 'a', price: 1 })}|{"productId":|null||`);
  StoreConfig.onGetSkuDetails(rows({ productId: 'a', price: 2 }, { productId: 'b', price: 3 }));
  expect(['a', 'b', 'c'].map((id) => StoreConfig.getProductInfoById(id).price)).toEqual([1, 3, 0.01]);
});

it('converts product details from different stores to the same format', () => {
  const convertedFields = { price: '$1.99', priceTxt: '$1.99', currency: 'EUR', price_currency_code: 'EUR' };
  const offer = { formattedPrice: '$1.99', priceCurrencyCode: 'EUR' };
  const oldRow = rows({ productId: 'b', price: '$5' });
  const [convertedRow, unchangedRow] = StoreConfig.changeForNewBilling(
    `${rows({ productId: 'a', oneTimePurchaseOfferDetails: offer })}|${oldRow}`,
  ).split('|');
  expect(JSON.parse(convertedRow!)).toMatchObject({ productId: 'a', ...convertedFields });
  expect(unchangedRow).toBe(oldRow);
  const catappultRow = rows({ sku: 'a', price: '$1.99', priceCurrencyCode: 'EUR' });
  expect(JSON.parse(StoreConfig.changeForCatapultBilling(catappultRow))).toMatchObject({
    productId: 'a',
    ...convertedFields,
  });
});

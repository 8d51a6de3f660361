import { parseProducts, type SkuDetail } from '#framework/util/StoreConfig';
import { chooseStore } from '#platform/pay/stores/chooseStore';
import type { ProductIds } from '#platform/pay/stores/Store';

/**
 * Requests the prices of all known products from the store. They arrive with the event "ui_cmd_get_sku_details".
 * `useNewNativeMethod` makes the app for Apple devices use the newer of its two native methods.
 */
export const requestPrices = (
  moreIds: readonly string[] = [],
  useNewNativeMethod = false,
  onFailure?: (reason: string) => void,
) => chooseStore().requestPrices(moreIds, useNewNativeMethod, onFailure);

/**
 * Filters a store's answer and returns only the products of one kind that this build sells. Products of the kind "main"
 * are sorted: coins before diamonds, and smaller packs before larger ones.
 */
export function filterProductRows(rows: string, kind: keyof ProductIds) {
  const ids = chooseStore().ids[kind];
  const getIndex = ({ productId }: SkuDetail) => ids.indexOf(productId ?? '');
  const soldProducts = parseProducts(rows).filter((product) => getIndex(product) >= 0);
  if (kind === 'main') soldProducts.sort((a, b) => getIndex(a) - getIndex(b));
  return soldProducts.map((product) => JSON.stringify(product));
}

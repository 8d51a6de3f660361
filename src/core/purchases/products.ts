import { parseProducts } from '#framework/util/StoreConfig';
import { chooseStore } from '#platform/pay/stores/chooseStore';
import type { ProductIds } from '#platform/pay/stores/Store';

/** Asks the app's store about all known products. */
export const askPrices = (
  moreIds: readonly string[] = [],
  isNewForm = false,
  onFailure?: (reason: string) => void,
) => chooseStore().askPrices(moreIds, isNewForm, onFailure);

/** Of a store's answer, the rows of one kind that this build sells, in the order of the ids. */
export function filterDetails(rows: string, kind: keyof ProductIds) {
  const products = parseProducts(rows);
  return chooseStore().ids[kind].flatMap((id) => {
    const product = products.find(({ productId }) => productId === id);
    return product ? [JSON.stringify(product)] : [];
  });
}

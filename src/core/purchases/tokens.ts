import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';

const { GIN_RUMMY_TOKENS, GIN_RUMMY_TOKEN_ORDERS } = LocalStorage.keys;
const { INIT_TOKENS } = GIN_RUMMY_OFFLINE_CONFIG;

/** Reads the number of tokens from a product id: "com.example.android.off.240000coins" stands for 240,000 tokens. */
export const parseTokenCount = (product: string) => Number(/(\d+)coins$/.exec(product)?.[1] ?? 0);

/**
 * Adds purchased tokens to the player's balance, once per order. Tokens and paid orders are stored only on this device.
 * Returns false if the order has already been paid out. `onSaved` is called once both are saved.
 */
export function addPurchasedTokens(order: string, count: number, onSaved: () => void) {
  const paidOrders = (LocalStorage.getLocalData(GIN_RUMMY_TOKEN_ORDERS) ?? '').split('\n');
  const isNew = !paidOrders.includes(order);
  const tokens = LocalStorage.getNumber(GIN_RUMMY_TOKENS, INIT_TOKENS) + (isNew ? count : 0);
  const orders = isNew ? [...paidOrders, order] : paidOrders;
  LocalStorage.saveTogether(
    { [GIN_RUMMY_TOKENS]: tokens, [GIN_RUMMY_TOKEN_ORDERS]: orders.join('\n').trim() },
    onSaved,
  );
  const profile = ITarvel.getCurPlayer()?.trProfile;
  if (profile) profile.nTokens = tokens;
  return isNew;
}

import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';

const { GIN_RUMMY_TOKENS, GIN_RUMMY_TOKEN_ORDERS } = LocalStorage.keys;
const { INIT_TOKENS } = GIN_RUMMY_OFFLINE_CONFIG;

/** Reads the number of tokens from a product id: "com.example.android.off.240000coins" stands for 240,000 tokens. */
export const parseTokenCount = (productId: string) => Number(/(\d+)coins$/.exec(productId)?.[1] ?? 0);

/**
 * Adds purchased tokens to the player's balance, once per order. Tokens and paid orders are stored only on this device.
 * Returns false if the order has already been paid out. `onSaved` is called once the tokens and the order are saved.
 */
export function addPurchasedTokens(orderId: string, tokenCount: number, onSaved: () => void) {
  const paidOrders = (LocalStorage.getLocalData(GIN_RUMMY_TOKEN_ORDERS) ?? '').split('\n');
  const isNewOrder = !paidOrders.includes(orderId);
  const newBalance = LocalStorage.getNumber(GIN_RUMMY_TOKENS, INIT_TOKENS) + (isNewOrder ? tokenCount : 0);
  const newPaidOrders = isNewOrder ? [...paidOrders, orderId] : paidOrders;
  LocalStorage.saveAllOrNone(
    { [GIN_RUMMY_TOKENS]: newBalance, [GIN_RUMMY_TOKEN_ORDERS]: newPaidOrders.join('\n').trim() },
    onSaved,
  );
  const profile = ITarvel.getCurPlayer()?.trProfile;
  if (profile) profile.nTokens = newBalance;
  return isNewOrder;
}

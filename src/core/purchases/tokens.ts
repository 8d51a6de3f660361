import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';

const { GIN_RUMMY_TOKENS, GIN_RUMMY_TOKEN_ORDERS } = LocalStorage.keys;
const { INIT_TOKENS } = GIN_RUMMY_OFFLINE_CONFIG;

/** "com.example.android.off.240000coins" holds 240,000. */
export const countTokens = (product: string) => Number(/(\d+)coins$/.exec(product)?.[1] ?? 0);

/** Tokens live on this device, and so does the knowledge of which orders it has paid out. Answers whether this is a new one. */
export function payOutTokens(order: string, count: number) {
  const paid = (LocalStorage.getLocalData(GIN_RUMMY_TOKEN_ORDERS) ?? '').split('\n');
  if (paid.includes(order)) return false;
  const tokens = LocalStorage.getNumber(GIN_RUMMY_TOKENS, INIT_TOKENS) + count;
  LocalStorage.saveLocalData(GIN_RUMMY_TOKENS, tokens);
  LocalStorage.saveLocalData(GIN_RUMMY_TOKEN_ORDERS, [...paid, order].join('\n').trim());
  const profile = ITarvel.getCurPlayer()?.trProfile;
  if (profile) profile.nTokens = tokens;
  return true;
}

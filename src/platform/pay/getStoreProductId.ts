import { AppConfig, runtime } from '#data/Config';
import { productId } from '#data/GameData';

/** Items that browsers sell under iOS product ids. Browsers use Android product ids for all other items. */
const ITEMS_WITH_IOS_ID: readonly string[] = ['luckywheel', 'piggybank', 'vipticket'];

/** Returns the product id under which this build sells an item. */
export function getStoreProductId(itemName: string) {
  if (runtime.isInstantGame) return productId('facebook', itemName);
  if (AppConfig.AMAZON) return productId('amazon', itemName);
  const usesIOSId = runtime.os === 'iOS' || (runtime.isBrowser && ITEMS_WITH_IOS_ID.includes(itemName));
  return productId(usesIOSId ? 'ios' : 'android', itemName);
}

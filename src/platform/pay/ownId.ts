import { AppConfig, runtime } from '#data/Config';
import { productId } from '#data/GameData';

/** Under which id this build sells something. Browsers sell under those of Android. */
export function ownId(item: string) {
  if (runtime.isInstantGame) return productId('facebook', item);
  if (AppConfig.AMAZON) return productId('amazon', item);
  return productId(runtime.os === 'iOS' ? 'ios' : 'android', item);
}

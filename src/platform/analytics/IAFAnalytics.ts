import { AppConfig } from '#data/Config';
import { native } from '#framework/native/native';

/**
 * Finds out which links led the player to install and open the app, and reports purchases. Does nothing in browsers.
 */
export const IAFAnalytics = {
  /** Each callback is called as soon as its link is known. */
  init(onInstallRefGet: () => void, onOpenRefGet: () => void) {
    native.AFHelper?.initAFProxy({ onInstallRefGet, onOpenRefGet });
  },

  getAFInstallRef: () => native.AFHelper?.getAFInstallRef() ?? '',
  getAFOpenRef: () => native.AFHelper?.getAFOpenRef() || IAFAnalytics.getAFInstallRef(),

  onPurchaseSuccess(productId: string, orderId: string, productInfo: string) {
    if (AppConfig.APPSFLYER_ENBALE) native.AFHelper?.onPurchaseSuccess(productId, orderId, productInfo);
  },
};

import { AppConfig } from '#data/Config';
import { native } from '#framework/native/native';

/** Returns where the app was installed and opened from, and reports purchases. Does nothing in browsers. */
export const IAFAnalytics = {
  /** Each callback is called when its referrer can be read. */
  init(onInstallRefGet: () => void, onOpenRefGet: () => void) {
    native.AFHelper?.initAFProxy({ onInstallRefGet, onOpenRefGet });
  },

  getAFInstallRef: () => native.AFHelper?.getAFInstallRef() ?? '',
  getAFOpenRef: () => native.AFHelper?.getAFOpenRef() || IAFAnalytics.getAFInstallRef(),

  onPurchaseSuccess(productId: string, orderId: string, productInfo: string) {
    if (AppConfig.APPSFLYER_ENBALE) native.AFHelper?.onPurchaseSuccess(productId, orderId, productInfo);
  },
};

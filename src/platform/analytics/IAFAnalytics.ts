import { AppConfig } from '#data/Config';
import { native } from '#framework/native/native';

/** Tells where the app was installed and opened from, and what it has sold. Pages know nothing of that. */
export const IAFAnalytics = {
  /** Each callback says that its referrer can be read. */
  init(onInstallRefGet: () => void, onOpenRefGet: () => void) {
    native.AFHelper?.initAFProxy({ onInstallRefGet, onOpenRefGet });
  },

  getAFInstallRef: () => native.AFHelper?.getAFInstallRef() ?? '',
  getAFOpenRef: () => native.AFHelper?.getAFOpenRef() || IAFAnalytics.getAFInstallRef(),

  onPurchaseSuccess(productId: string, orderId: string, productInfo: string) {
    if (AppConfig.APPSFLYER_ENBALE) native.AFHelper?.onPurchaseSuccess(productId, orderId, productInfo);
  },
};

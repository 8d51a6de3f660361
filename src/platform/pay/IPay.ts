import { LogUtil } from '#framework/util/LogUtil';
import { native } from '#framework/native/native';
import { njb } from '../bridge/njb';
import { findPrice } from './prices';

const log = (text: string) => LogUtil.info('IPayNative', `---------- ${text} ------------`);

/** What the app's store asks for its products. The purchases themselves go through `GameManager`. */
export const IPay = {
  /** From here on the store's answers reach the game. */
  init() {
    native.PayHelper?.initProxy({
      onSkuDetailsGet(details) {
        log('Get Sku Detail Info');
        njb.onGetSkuDetails(details);
      },
      onPurchaseGet(_first, purchases, signatures) {
        log('Get Purchase Info');
        njb.onGetPurchases(purchases, signatures);
      },
      onPurchaseFail(_first, status) {
        log('Get Purchase Fail Info');
        njb.onNativePurchaseFail(status);
      },
      onPurchaseSuccess(_first, purchase, signature) {
        log('Get Purchase Success Info');
        njb.onBuyResponse(purchase, signature);
      },
    });
  },

  /** Null where the store has not said anything: then a screen keeps the text that it has. */
  getSkuPriceText: (productId: string) => findPrice(productId)?.priceTxt ?? null,

  // Unused today
  getSkuPrice: (productId: string) => findPrice(productId)?.price ?? null,
  getSkuCurrencyCode: (productId: string) => findPrice(productId)?.currency ?? null,
  getSkuDetail: findPrice,
};

import { settings } from '#data/settings';
import { getAppId } from '../../social/FBAppConfig';
import { androidIds } from './google';
import type { Store } from './Store';

const getProductPageUrl = (productId: string) =>
  `${settings.socialNetwork.productPages}${getAppId()}/${productId}.html`;

/** Sells products on web pages through the social network's own payment dialog. */
export const socialNetworkStore: Store = {
  ids: androidIds,
  get isAvailable() {
    return !!globalThis.FB && !!settings.socialNetwork.productPages;
  },
  isPaymentReliable: false,
  startPurchase({ product }, { gameCore, onPaid, onFailure }) {
    const productPageUrl = getProductPageUrl(product.id);
    const paymentOptions = {
      method: 'pay',
      action: 'purchaseitem',
      product: productPageUrl,
      quantity: 1,
    } as const;
    globalThis.FB?.ui(paymentOptions, (answer) => {
      if (answer?.status !== 'completed' || !answer.payment_id)
        return onFailure(answer?.status ?? 'failed', productPageUrl);
      const orderId = String(answer.payment_id);
      const requestData = { facebookAppId: getAppId(), orderId, cn: gameCore.gameMng.currency };
      onPaid({ order: orderId, product: product.id, claim: ['facebookBuy', requestData], receipt: '' });
    });
  },
  // The network tells the server about each payment, so the game has nothing to finish.
  finishPurchase() {},
  requestUnfinishedPurchases() {},
  requestPrices() {},
};

import { settings } from '#data/settings';
import { getAppId } from '../../social/FBAppConfig';
import { androidIds } from './google';
import type { Store } from './Store';

const getProductPage = (id: string) => `${settings.socialNetwork.productPages}${getAppId()}/${id}.html`;

/** Sells products on web pages through the social network's own payment dialog. */
export const socialNetworkStore: Store = {
  ids: androidIds,
  get isAvailable() {
    return !!globalThis.FB && !!settings.socialNetwork.productPages;
  },
  isPaymentReliable: false,
  startPurchase({ product }, { gameCore, onPaid, onFailure }) {
    const address = getProductPage(product.id);
    const order = { method: 'pay', action: 'purchaseitem', product: address, quantity: 1 } as const;
    globalThis.FB?.ui(order, (answer) => {
      if (answer?.status !== 'completed' || !answer.payment_id)
        return onFailure(answer?.status ?? 'failed', address);
      const orderId = String(answer.payment_id);
      const data = { facebookAppId: getAppId(), orderId, cn: gameCore.gameMng.currency };
      onPaid({ order: orderId, product: product.id, claim: ['facebookBuy', data], receipt: '' });
    });
  },
  // The network tells the server about each payment, so the game has nothing to finish.
  finishPurchase() {},
  requestUnfinished() {},
  requestPrices() {},
};

import { settings } from '#data/settings';
import { getAppId } from '../../social/FBAppConfig';
import { androidIds } from './google';
import type { Store } from './Store';

const productPage = (id: string) => `${settings.socialNetwork.productPages}${getAppId()}/${id}.html`;

/** The store on the web page of the social network, whose own dialog takes the money. */
export const page: Store = {
  ids: androidIds,
  get isOpen() {
    return !!globalThis.FB && !!settings.socialNetwork.productPages;
  },
  isTrusted: false,
  start({ product }, { gameCore, receive, refuse }) {
    const address = productPage(product.id);
    const order = { method: 'pay', action: 'purchaseitem', product: address, quantity: 1 } as const;
    globalThis.FB?.ui(order, (answer) => {
      if (answer?.status !== 'completed' || !answer.payment_id)
        return refuse(answer?.status ?? 'failed', address);
      const orderId = String(answer.payment_id);
      const data = { facebookAppId: getAppId(), orderId, cn: gameCore.gameMng.currency };
      receive({ order: orderId, product: product.id, claim: ['facebookBuy', data], receipt: '' });
    });
  },
  // The network informs the server about each payment, so the game has nothing to finish.
  finish() {},
  listUnfinished() {},
  requestPrices() {},
};

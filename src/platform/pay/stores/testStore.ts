import { settings } from '#data/settings';
import { loop } from '#engine/loop';
import { androidIds } from './google';
import type { StoreOrder, Store } from './Store';
import { GameUtils } from '#framework/util/GameUtils';

/** Reports a payment to the game server. Throws if the server does not accept it. */
async function reportPayment({ payload, product }: StoreOrder) {
  const { host, webPort } = settings.server;
  const { ok } = await fetch(`http://${host || location.hostname}:${webPort}/paid`, {
    method: 'POST',
    body: new URLSearchParams({ payload, product: product.id }).toString(),
    headers: { 'content-type': 'text/plain' },
  });
  if (!ok) throw new Error(`The payment for ${product.id} was not accepted`);
}

const isTokenProduct = (productId: string) => androidIds.tokens.includes(productId);

const describeProduct = ({ count, id }: StoreOrder['product']) => {
  // Single items, such as a table design, are shown by name and without an amount.
  if (Number(count) <= 1) return id.split('.').at(-1);
  const kind = isTokenProduct(id) ? 'tokens' : id.includes('diamonds') ? 'diamonds' : 'coins';
  return `${GameUtils.formatNumber(Number(count))} ${kind}`;
};

/** Replaces the real store while the game is being tested. No money is charged. */
export const testStore: Store = {
  ids: androidIds,
  /** False in builds for real stores, which are made without `VITE_SERVER_PORT`. */
  isAvailable: Boolean(import.meta.env.VITE_SERVER_PORT) && !settings.socialNetwork.sdk,
  isPaymentReliable: false,
  isShownInGame: true,
  startPurchase(order, { gameCore, onPaid, onFailure }) {
    const { product } = order;
    const completePurchase = (orderId: string) => {
      const requestData = { facebookAppId: '', orderId, cn: gameCore.gameMng.currency };
      onPaid({ order: orderId, product: product.id, claim: ['facebookBuy', requestData], receipt: '' });
    };
    const onPay = () => {
      // Tokens are stored on the device, so the server is not informed.
      if (isTokenProduct(product.id)) completePurchase(`test ${loop.now()}`);
      else
        reportPayment(order).then(
          () => completePurchase(order.payload),
          () => onFailure('failed'),
        );
    };
    gameCore.gameMng.showAlert(
      `${describeProduct(product)} for ${product.price}.\nNo real money is taken here.`,
      'Test store',
      2,
      onPay,
      () => onFailure('cancelled'),
      'Pay',
    );
  },
  finishPurchase() {},
  requestUnfinishedPurchases() {},
  requestPrices() {},
};

import { once } from 'node:events';
import { request, type IncomingMessage } from 'node:http';
import type { Guest } from './Guest';

/** Simulates a payment in the store. Returns whether the server has accepted it. */
export const payInStore = (port: number, purchaseId: string, product: string) =>
  notifyPayment(port, { payload: purchaseId, product });

/**
 * Notifies the server of a payment, as a store would. Stores that do not know the payer send an order id of their own.
 */
export async function notifyPayment(port: number, payment: Record<string, string>) {
  const storeRequest = request({ port, path: '/paid', method: 'POST' });
  storeRequest.end(new URLSearchParams(payment).toString());
  const [response] = (await once(storeRequest, 'response')) as [IncomingMessage];
  response.resume();
  return response.statusCode === 204;
}

/** Sends the purchase command for a paid order and waits until the server confirms it. */
export async function claimPurchase(guest: Guest, orderId: string) {
  const confirmation = guest.waitFor('success');
  guest.send('facebookBuy', { facebookAppId: '', orderId, cn: 'USD' });
  await confirmation;
}

/**
 * Buys a product and waits until the server confirms the purchase. Returns false if the product is not for sale to the
 * guest.
 */
export async function buyProduct(guest: Guest, port: number, product: string) {
  const { i: purchaseId } = await guest.request('buy', { i: 1 });
  if (!(await payInStore(port, purchaseId, product))) return false;
  await claimPurchase(guest, purchaseId);
  return true;
}

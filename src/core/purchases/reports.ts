import { settings } from '#data/settings';
import { LogUtil } from '#framework/util/LogUtil';
import { StoreConfig } from '#framework/util/StoreConfig';
import { ITarvel } from '#network/ITarvel';
import { IAFAnalytics } from '#platform/analytics/IAFAnalytics';
import { IFBAnalytics } from '#platform/analytics/IFBAnalytics';
import type { Delivery } from '#platform/pay/stores/Store';
import type { GameCore } from '../GameCore';

const { BUY_BTN_CLICK, BUY_SUCCESS } = IFBAnalytics.keys;

interface Priced {
  readonly id: string;
  readonly price: string;
}

/** "$4.99" and "4,99 €" alike. */
const amountOf = (price: string) => Number(/\d+[.,]?\d*/.exec(price)?.[0].replace(',', '.') ?? 0);

function reportToNetwork(name: string, { uiMng }: GameCore, { id, price }: Priced) {
  const [room = ''] = (ITarvel.getCurSFSRoom()?.name ?? '').split(' ');
  IFBAnalytics.logBuyEvent(name, id, uiMng.curSceneKey, room, amountOf(price));
}

export const reportTap = (gameCore: GameCore, product: Priced) =>
  reportToNetwork(BUY_BTN_CLICK, gameCore, product);

export function reportPaid(gameCore: GameCore, product: Priced) {
  reportToNetwork(BUY_SUCCESS, gameCore, product);
  gameCore.dataAnalysisMng.sendData('Purchase_Success', `Product_Id:${product.id}`);
}

/** Apple numbers the transactions of its test accounts so. */
const isTest = ({ claim: [command], order }: Delivery) => command === 'iosBuy' && order.startsWith('1000000');

const reportAttribution = (product: string, order: string) =>
  IAFAnalytics.onPurchaseSuccess(product, order, JSON.stringify(StoreConfig.getProductInfoById(product)));

export function reportBooked({ dataAnalysisMng }: GameCore, delivery: Delivery) {
  const { product, order, claim } = delivery;
  dataAnalysisMng.sendData('AddCoins_Purchase', `Product_Id:${product}`);
  if (isTest(delivery)) return;
  if (product) reportAttribution(product, order);
  else if (claim[0] === 'iosBuy') void iOSReceiptValidation(claim[1].purchase_data, order);
}

/** What Apple says of a receipt. */
interface Validation {
  readonly status: number;
  readonly receipt?: {
    readonly in_app?: readonly { readonly transaction_id: string; readonly product_id: string }[];
  };
}

/** The receipt is one of a test account. */
const ELSEWHERE = 21007;

/** Reports what was sold by a transaction whose receipt the game cannot read. Apple can. */
export async function iOSReceiptValidation(
  receipt: string,
  transactionId: string,
  endpoint = settings.appleReceipts.real,
) {
  if (!endpoint) return;
  let answer: Validation;
  try {
    const response = await fetch(endpoint, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ 'receipt-data': receipt }),
    });
    if (response.status !== 200) return;
    answer = (await response.json()) as Validation;
  } catch (error) {
    LogUtil.warn('iOSReceiptValidation', error);
    return;
  }
  const { test } = settings.appleReceipts;
  if (answer.status === ELSEWHERE && endpoint !== test) {
    await iOSReceiptValidation(receipt, transactionId, test);
    return;
  }
  const sold = answer.receipt?.in_app?.find(({ transaction_id }) => transaction_id === transactionId);
  if (answer.status === 0 && sold) reportAttribution(sold.product_id, transactionId);
}

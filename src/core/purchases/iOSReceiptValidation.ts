import { settings } from '#data/settings';
import { LogUtil } from '#framework/util/LogUtil';

/** Apple's answer to a receipt check. */
interface Validation {
  readonly status: number;
  readonly receipt?: {
    readonly in_app?: readonly { readonly transaction_id: string; readonly product_id: string }[];
  };
}

const STATUS_VALID = 0;
/** Apple's status for a test account's receipt, which has to be checked in Apple's sandbox instead. */
const STATUS_TEST_RECEIPT = 21007;

async function requestValidation(endpoint: string, receipt: string): Promise<Validation | null> {
  try {
    const answer = await fetch(endpoint, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ 'receipt-data': receipt }),
    });
    if (answer.status !== 200) return null;
    const validation = (await answer.json()) as Validation | null;
    // Log only the status because the receipt is private.
    LogUtil.debug('iOSReceiptValidation', `iOSReceiptValidation:${validation?.status}`);
    return validation;
  } catch (error) {
    LogUtil.warn('iOSReceiptValidation', error);
    return null;
  }
}

/**
 * Asks Apple which product was sold in a transaction, for receipts that the game cannot read. Returns null if Apple
 * does not name the product.
 */
export async function iOSReceiptValidation(
  receipt: string,
  transactionId: string,
  endpoint = settings.appleReceipts.real,
): Promise<string | null> {
  const validation = endpoint ? await requestValidation(endpoint, receipt) : null;
  const { test: testEndpoint } = settings.appleReceipts;
  if (validation?.status === STATUS_TEST_RECEIPT && endpoint !== testEndpoint)
    return iOSReceiptValidation(receipt, transactionId, testEndpoint);
  if (validation?.status !== STATUS_VALID) return null;
  const soldProduct = validation.receipt?.in_app?.find(
    ({ transaction_id }) => transaction_id === transactionId,
  );
  return soldProduct?.product_id ?? null;
}

import { settings } from '#data/settings';
import { LogUtil } from '#framework/util/LogUtil';

/** What Apple says of a receipt. */
interface Validation {
  readonly status: number;
  readonly receipt?: {
    readonly in_app?: readonly { readonly transaction_id: string; readonly product_id: string }[];
  };
}

const IS_VALID = 0;
/** The receipt is one of a test account. */
const IS_ELSEWHERE = 21007;

async function askApple(endpoint: string, receipt: string): Promise<Validation | null> {
  try {
    const answer = await fetch(endpoint, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ 'receipt-data': receipt }),
    });
    if (answer.status !== 200) return null;
    const validation = (await answer.json()) as Validation | null;
    // Its receipt is nobody else's business.
    LogUtil.debug('iOSReceiptValidation', `iOSReceiptValidation:${validation?.status}`);
    return validation;
  } catch (error) {
    LogUtil.warn('iOSReceiptValidation', error);
    return null;
  }
}

/** Which product a transaction has sold whose receipt the game cannot read; null where Apple does not say it either. */
export async function iOSReceiptValidation(
  receipt: string,
  transactionId: string,
  endpoint = settings.appleReceipts.real,
): Promise<string | null> {
  const answer = endpoint ? await askApple(endpoint, receipt) : null;
  const { test } = settings.appleReceipts;
  if (answer?.status === IS_ELSEWHERE && endpoint !== test)
    return iOSReceiptValidation(receipt, transactionId, test);
  if (answer?.status !== IS_VALID) return null;
  const sold = answer.receipt?.in_app?.find(({ transaction_id }) => transaction_id === transactionId);
  return sold?.product_id ?? null;
}

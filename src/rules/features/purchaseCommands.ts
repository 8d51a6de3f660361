/** Commands that request the purchased goods after the store has charged the player. */
export const PURCHASE_COMMANDS = [
  'androidbuy',
  'catappultPay',
  'amazonBuy',
  'iosBuy',
  'facebooksmallbuy',
  'facebookBuy',
] as const;
export type PurchaseCommand = (typeof PURCHASE_COMMANDS)[number];

/** Parses an object from JSON. Returns null if the text is invalid or contains something else. */
export function parseObject<T extends object>(json: string): T | null {
  try {
    const record: unknown = JSON.parse(json);
    return typeof record === 'object' ? (record as T | null) : null;
  } catch {
    return null;
  }
}

/** Returns the string fields of a store's JSON receipt. All other fields are dropped. */
export const parseReceipt = <T>(json: string) =>
  Object.fromEntries(
    Object.entries(parseObject(json) ?? {}).filter(([, value]) => typeof value === 'string'),
  ) as Partial<T>;

/** The commands that ask the server for what a store has been paid for. */
export const CLAIMS = [
  'androidbuy',
  'catappultPay',
  'amazonBuy',
  'iosBuy',
  'facebooksmallbuy',
  'facebookBuy',
] as const;
export type Claim = (typeof CLAIMS)[number];

/** A store's record; null where nobody can read it. Its store repeats it at the next start. */
export function readRecord<T extends object>(json: string): T | null {
  try {
    const record: unknown = JSON.parse(json);
    return typeof record === 'object' ? (record as T | null) : null;
  } catch {
    return null;
  }
}

/** What lies in the boxes beside the bar. The server pays by the same table. */
export const boxCoins = [10_000, 50_000, 500_000] as const;

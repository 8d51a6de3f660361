/** What the last gift holds, as messages name it: the code of each thing, and how much or how many days of it. */
export const valentineGift = [
  { key: 1, value: 50_000 },
  { key: 2, value: 50 },
  { key: 4, value: 7 },
  { key: 8, value: 7 },
  { key: 3, value: 7 },
] as const;

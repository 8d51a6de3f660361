/** What each level of VIP takes, in points, and how many per cent more coins a pack brings. */
export const VIP_LEVELS = [
  { point: 0, buying: 0 },
  { point: 30, buying: 5 },
  { point: 150, buying: 10 },
  { point: 500, buying: 15 },
  { point: 1500, buying: 20 },
  { point: 5000, buying: 25 },
  { point: 15_000, buying: 30 },
];

export const levelOf = (points: number) => VIP_LEVELS.findLastIndex(({ point }) => points >= point);

/** Codes of refused requests by which the game does more than show the server's words. */
export const REFUSAL = {
  /** Forged, unpaid or unknown: nothing will ever come of it. */
  PURCHASE_IS_VOID: 2101,
  HALLOWEEN_IS_OVER: 2716,
  /** Of Mother's Day, and of events with tasks. */
  EVENT_IS_OVER: 2729,
  SEASON_IS_OVER: 3306,
  NOT_IN_GAME: 4102,
} as const;

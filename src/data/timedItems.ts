/** Items that players can use for a limited time, as numbered by the server. */
export const TIMED_ITEMS = { PRIVATE: 1, AUTO_SORT: 2, DISCARD_READER: 5 } as const;

// Special values used instead of a timed item's end time

export const FOR_LIFE = -1;
/** The player can try the item for one day free of charge. */
export const TRIAL_OFFERED = -3;

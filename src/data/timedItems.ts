/** Items that players can use for a limited time. The server knows these numbers. */
export const TIMED_ITEMS = { PRIVATE: 1, AUTO_SORT: 2, DISCARD_READER: 5 } as const;

// Special values in place of the end time of such an item

export const FOR_LIFE = -1;
/** The player can try the item for one day, free of charge. */
export const TRIAL_OFFERED = -3;

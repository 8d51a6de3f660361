/** What players have for some time, by the server's numbers of what it sells for diamonds. */
export const TIMED_GOODS = { PRIVATE: 1, AUTO_SORT: 2, DISCARD_READER: 5 } as const;

// In place of the time when one of them ends

export const FOR_LIFE = -1;
/** A free day of it is on offer. */
export const ON_TRIAL = -3;

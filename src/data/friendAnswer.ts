/** How the server says what has become of a request between players who are friends, or would like to be. */
export const FRIEND_ANSWER = { DONE: 1, OWN_LIST_IS_FULL: 2, HIS_LIST_IS_FULL: 3 } as const;

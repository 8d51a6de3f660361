/** Result of a request to add or remove a friend, from `type` in the server's messages. */
export const FRIEND_REQUEST_RESULT = { DONE: 1, OWN_LIST_IS_FULL: 2, OTHER_LIST_IS_FULL: 3 } as const;

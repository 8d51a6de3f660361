/** Ids of the avatars that players can win in events. */
export const EVENT_AVATAR = { EASTER: 202, DRAGONS: 203 } as const;

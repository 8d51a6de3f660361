/** How a group of tasks stands, as the server counts it. */
export const QUEST_STATE = { LOCKED: 1, RUNNING: 2, COMPLETE: 3, CLAIMED: 4 } as const;

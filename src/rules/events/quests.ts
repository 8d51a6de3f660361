/** States of a group of quests, as numbered by the server. */
export const QUEST_STATE = { LOCKED: 1, RUNNING: 2, COMPLETE: 3, CLAIMED: 4 } as const;

/** Minimum level for taking part in events. Some events have none. */
export const MIN_EVENT_LEVEL = 3;

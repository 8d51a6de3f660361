/** Minimum level for taking part in events. Some events have no minimum. */
export const EVENT_LEVEL = 3;

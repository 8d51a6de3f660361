/** Minimum level for taking part in events. Some events have no minimum. */
export const MIN_EVENT_LEVEL = 3;

/** Minimum level for taking part in events. */
export const EVENT_LEVEL = 3;

/** Whoever has come so far takes part in the events. */
export const EVENT_LEVEL = 3;

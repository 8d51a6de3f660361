/** Level that players need to take part in most events. A few events are open to all players. */
export const MIN_EVENT_LEVEL = 3;

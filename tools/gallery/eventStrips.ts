import { UIInfo } from '#data/UIInfo';
import { eventEntries } from '#lobby/entries/events';
import { now } from '#model/now';
import { eventStrip } from '#resources/Scenes/RezUrideLobby/events';

/** The lobby's events, as if these were open and their screens there. */
function strip(count: number) {
  const made = eventStrip();
  made.entries = eventEntries.slice(-count).map(({ name }, index) => ({
    name,
    screen: () => UIInfo.ALERT,
    end: () => now() + 252 * 7 ** (index % 5),
    canClaim: () => index % 3 === 0,
  }));
  return made.node;
}

export const eventStrips = {
  'Events of the lobby (few)': () => strip(2),
  'Events of the lobby (all)': () => strip(eventEntries.length),
};

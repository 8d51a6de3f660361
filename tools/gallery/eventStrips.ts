import { eventTileColors } from '#art/lobby';
import { UIInfo } from '#data/UIInfo';
import { now } from '#model/now';
import { eventStrip } from '#resources/Scenes/RezUrideLobby/events';

const eventNames = Object.keys(eventTileColors) as (keyof typeof eventTileColors)[];

/** The lobby's strip of events, with the given number of open events. */
function sampleEventStrip(count: number) {
  const strip = eventStrip();
  strip.findEntries = () =>
    eventNames.slice(-count).map((name, index) => ({
      name,
      view: UIInfo.ALERT,
      end: now() + 252 * 7 ** (index % 5),
      canClaim: index % 3 === 0,
    }));
  return strip.node;
}

export const eventStrips = {
  'Events of the lobby (few)': () => sampleEventStrip(2),
  'Events of the lobby (all)': () => sampleEventStrip(eventNames.length),
};

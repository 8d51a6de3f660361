import { eventTiles } from '#art/lobby';
import { UIInfo } from '#data/UIInfo';
import { now } from '#model/now';
import { eventStrip } from '#resources/Scenes/RezUrideLobby/events';

const names = Object.keys(eventTiles) as (keyof typeof eventTiles)[];

/** The lobby's strip of events, with the given number of open events. */
function strip(count: number) {
  const made = eventStrip();
  made.find = () =>
    names.slice(-count).map((name, index) => ({
      name,
      view: UIInfo.ALERT,
      end: now() + 252 * 7 ** (index % 5),
      canClaim: index % 3 === 0,
    }));
  return made.node;
}

export const eventStrips = {
  'Events of the lobby (few)': () => strip(2),
  'Events of the lobby (all)': () => strip(names.length),
};

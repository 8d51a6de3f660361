import { beachSpots } from '#art/places';
import { screen } from '#art/theme';
import type { Place } from '#engine/node';

/** The more lies there, the smaller it is. */
export const spotScale = (site: number) => 1 - 0.05 * (site - 1);

/** From the screen's middle. Whatever the server adds beyond the painted places stands in rows. */
function placeOf(painted: readonly number[] | undefined, spot: number, columns: number): Place {
  if (painted) return { x: painted[0]! - screen.width / 2, y: screen.height / 2 - painted[1]! };
  const row = spot - 1;
  return { x: 100 * (row % columns) - 320, y: 100 * Math.floor(row / columns) - 150 };
}

export const spotPlace = (site: number, spot: number) => placeOf(beachSpots[site - 1]?.[spot - 1], spot, 7);

const PAINTED_TENTS = 3;
const SPOTS_OF_A_TENT = 10;

/** The first tents of the fair share their places with the beaches. */
export function tentPlace(tent: number, spot: number): Place {
  const isPainted = tent <= PAINTED_TENTS && spot <= SPOTS_OF_A_TENT;
  return placeOf(isPainted ? beachSpots[tent - 1]?.[spot - 1] : undefined, spot, 5);
}

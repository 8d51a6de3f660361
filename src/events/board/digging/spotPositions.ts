import { beachSpots } from '#art/places';
import { screenSize } from '#art/theme';
import type { Point } from '#engine/node';

/** Returns the scale of the spots at a dig site or in a tent. Later sites have more spots, which are drawn smaller. */
export const getSpotScale = (site: number) => 1 - 0.05 * (site - 1);

/**
 * Returns the position of a spot relative to the centre of the screen. Spots without a predefined position are arranged
 * in rows.
 */
function getSpotPosition(
  predefinedPosition: readonly number[] | undefined,
  spotNumber: number,
  columns: number,
): Point {
  if (predefinedPosition)
    return {
      x: predefinedPosition[0]! - screenSize.width / 2,
      y: screenSize.height / 2 - predefinedPosition[1]!,
    };
  const index = spotNumber - 1;
  return { x: 100 * (index % columns) - 320, y: 100 * Math.floor(index / columns) - 150 };
}

export const getBeachSpotPosition = (site: number, spotNumber: number) =>
  getSpotPosition(beachSpots[site - 1]?.[spotNumber - 1], spotNumber, 7);

const PREDEFINED_TENTS = 3;
const SPOTS_PER_TENT = 10;

/**
 * Returns the position of a spot in a tent of the amusement park. The first three tents reuse the positions from the
 * first three beaches.
 */
export function getTentSpotPosition(tentNumber: number, spotNumber: number): Point {
  const isPredefined = tentNumber <= PREDEFINED_TENTS && spotNumber <= SPOTS_PER_TENT;
  return getSpotPosition(
    isPredefined ? beachSpots[tentNumber - 1]?.[spotNumber - 1] : undefined,
    spotNumber,
    5,
  );
}

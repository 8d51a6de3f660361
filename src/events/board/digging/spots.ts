import { beachSpots } from '#art/places';
import { screen } from '#art/theme';
import type { Place } from '#engine/node';

const COLUMNS = 7;

/** The more lies there, the smaller it is. */
export const spotScale = (site: number) => 1 - 0.05 * (site - 1);

/** From the screen's middle. Whatever the server adds beyond the painted places stands in rows. */
export function spotPlace(site: number, spot: number): Place {
  const painted = beachSpots[site - 1]?.[spot - 1];
  if (painted) return { x: painted[0]! - screen.width / 2, y: screen.height / 2 - painted[1]! };
  const row = spot - 1;
  return { x: 100 * (row % COLUMNS) - 320, y: 100 * Math.floor(row / COLUMNS) - 150 };
}

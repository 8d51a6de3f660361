import { beachSpots } from '#art/places';

/** Number of dig sites in each level. */
export const SITES_PER_LEVEL = beachSpots.length;

/** Converts the server's site number, which keeps increasing across levels, to a level and a site from 1 to 6. */
export function splitSiteNumber(siteNumber: number) {
  const index = Math.max(siteNumber, 1) - 1;
  return { site: (index % SITES_PER_LEVEL) + 1, level: Math.floor(index / SITES_PER_LEVEL) + 1 };
}

export const countDigSpots = (site: number) => beachSpots[site - 1]!.length;

/** Coins in the chest that opens after the last site of the first level. */
export const GRAND_CHEST_COINS = 20_000;

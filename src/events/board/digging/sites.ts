import { screen } from '#art/theme';
import type { Place } from '#engine/node';

/** Levels have so many places to dig at, one after the other. */
export const SITES_OF_A_LEVEL = 6;

type Spot = readonly [x: number, y: number];

/** Where things lie in the sand of each site, measured from the painting's upper left corner. */
const SPOTS: readonly (readonly Spot[])[] = [
  // prettier-ignore
  [[292, 196], [485, 188], [697, 206], [930, 196], [373, 324], [554, 310], [839, 298], [713, 370], [263, 449],
    [466, 449], [638, 470], [883, 459]],
  // prettier-ignore
  [[316, 178], [478, 193], [824, 191], [680, 213], [936, 248], [243, 296], [368, 325], [544, 313], [837, 321],
    [695, 368], [263, 437], [462, 437], [625, 462], [780, 462], [912, 448]],
  // prettier-ignore
  [[318, 203], [454, 189], [577, 195], [800, 195], [688, 221], [914, 224], [819, 312], [237, 323], [372, 334],
    [549, 323], [933, 332], [691, 362], [509, 423], [268, 438], [882, 450], [395, 461], [624, 456], [761, 471]],
  // prettier-ignore
  [[367, 179], [219, 211], [486, 201], [626, 195], [813, 192], [941, 217], [718, 253], [238, 314], [368, 311],
    [544, 314], [781, 314], [900, 334], [502, 391], [656, 380], [357, 406], [241, 458], [816, 458], [933, 455],
    [578, 488], [708, 488], [428, 506]],
  // prettier-ignore
  [[398, 167], [221, 210], [487, 196], [624, 191], [817, 193], [946, 223], [726, 239], [337, 276], [432, 304],
    [660, 314], [804, 301], [238, 320], [544, 314], [901, 335], [363, 394], [507, 400], [644, 403], [775, 418],
    [258, 456], [922, 453], [423, 500], [693, 497], [574, 497], [825, 517]],
  // prettier-ignore
  [[370, 171], [555, 177], [742, 192], [220, 206], [462, 198], [648, 209], [851, 198], [960, 218], [742, 270],
    [311, 282], [539, 298], [821, 292], [182, 304], [419, 308], [636, 314], [909, 307], [264, 367], [474, 395],
    [686, 392], [894, 387], [364, 404], [581, 399], [790, 404], [199, 462], [311, 483], [680, 491], [925, 475],
    [413, 500], [533, 508], [809, 494]],
];

const COLUMNS = 7;

/** The server counts on; the game shows sites from 1 to 6 of a level. */
export function siteOf(scene: number) {
  const index = Math.max(scene, 1) - 1;
  return { site: (index % SITES_OF_A_LEVEL) + 1, level: Math.floor(index / SITES_OF_A_LEVEL) + 1 };
}

export const spotsOf = (site: number) => SPOTS[site - 1]!.length;

/** The more lies there, the smaller it is. */
export const spotScale = (site: number) => 1 - 0.05 * (site - 1);

/** From the screen's middle. Whatever the server adds beyond the painted places stands in rows. */
export function spotPlace(site: number, spot: number): Place {
  const painted = SPOTS[site - 1]?.[spot - 1];
  if (painted) return { x: painted[0] - screen.width / 2, y: screen.height / 2 - painted[1] };
  const row = spot - 1;
  return { x: 100 * (row % COLUMNS) - 320, y: 100 * Math.floor(row / COLUMNS) - 150 };
}

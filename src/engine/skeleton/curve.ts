/**
 * A key frame in a skeleton file. Without `curve`, the movement to the next key is linear. "stepped" means no movement
 * until the next key. A number is the first of four that describe a Bézier curve.
 */
export interface KeyFile {
  time?: number;
  curve?: 'stepped' | number;
  c2?: number;
  c3?: number;
  c4?: number;
}

/** Converts the elapsed fraction of the time between two keys to the movement's progress. */
export type Curve = (share: number) => number;

const linear: Curve = (share) => share;
const stepped: Curve = () => 0;

/** Number of search steps for a point on a Bézier curve, enough to avoid visible errors. */
const SEARCH_STEPS = 12;

/**
 * Returns one coordinate of a Bézier curve that runs from 0 to 1. `control1` and `control2` are the coordinates of its
 * control points.
 */
const getBezierCoordinate = (control1: number, control2: number, position: number) =>
  position * ((1 - position) * 3 * ((1 - position) * control1 + position * control2) + position * position);

export function createCurve({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyFile): Curve {
  if (curve === 'stepped') return stepped;
  if (curve === undefined) return linear;
  return (share) => {
    // Find the point on the curve for this time. Time only increases along the curve, so a binary search works.
    let position = 0.5;
    let stepSize = 0.25;
    for (let step = 0; step < SEARCH_STEPS; step++) {
      const isTooEarly = getBezierCoordinate(curve, c3, position) < share;
      position += isTooEarly ? stepSize : -stepSize;
      stepSize /= 2;
    }
    return getBezierCoordinate(c2, c4, position);
  };
}

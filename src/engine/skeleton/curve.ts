/**
 * A key frame in the file of a skeleton. Without `curve`, the movement to the next key is even. "stepped" means no
 * movement until the next key. A number is the first of four that describe a Bézier curve.
 */
export interface KeyFile {
  time?: number;
  curve?: 'stepped' | number;
  c2?: number;
  c3?: number;
  c4?: number;
}

/** Converts the elapsed share of the time between two keys to the progress of the movement. */
export type Curve = (share: number) => number;

const even: Curve = (share) => share;
const stepped: Curve = () => 0;

/** Number of search steps for a point on a Bézier curve, enough for a movement without visible errors. */
const SEARCH_STEPS = 12;

const bezier = (a: number, b: number, t: number) => t * ((1 - t) * 3 * ((1 - t) * a + t * b) + t * t);

export function createCurve({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyFile): Curve {
  if (curve === 'stepped') return stepped;
  if (curve === undefined) return even;
  return (share) => {
    // Search for the point that belongs to this time. Along the curve, time only increases.
    let t = 0.5;
    for (let i = 0, step = 0.25; i < SEARCH_STEPS; i++, step /= 2)
      t += bezier(curve, c3, t) < share ? step : -step;
    return bezier(c2, c4, t);
  };
}

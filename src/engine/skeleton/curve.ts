/** How a key goes over into the next one: evenly, not before its time, or along a Bézier curve. */
export interface KeyFile {
  time?: number;
  curve?: 'stepped' | number;
  c2?: number;
  c3?: number;
  c4?: number;
}

/** Turns the share of time between two keys into the share of the way. */
export type Curve = (share: number) => number;

const linear: Curve = (share) => share;
const stepped: Curve = () => 0;

const bezier = (a: number, b: number, t: number) =>
  3 * (1 - t) ** 2 * t * a + 3 * (1 - t) * t * t * b + t ** 3;

export function curveOf({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyFile): Curve {
  if (curve === 'stepped') return stepped;
  if (typeof curve !== 'number') return linear;
  return (share) => {
    // Time runs evenly along x, so the place on the curve is found by halving.
    let low = 0;
    let high = 1;
    for (let i = 0; i < 12; i++) {
      const middle = (low + high) / 2;
      if (bezier(curve, c3, middle) < share) low = middle;
      else high = middle;
    }
    return bezier(c2, c4, (low + high) / 2);
  };
}

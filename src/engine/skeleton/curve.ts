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

const even: Curve = (share) => share;
const stepped: Curve = () => 0;

/** Halvings until a place on a curve is exact enough for the eye. */
const HALVINGS = 12;

const bezier = (a: number, b: number, t: number) => t * ((1 - t) * 3 * ((1 - t) * a + t * b) + t * t);

export function curveOf({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyFile): Curve {
  if (curve === 'stepped') return stepped;
  if (curve === undefined) return even;
  return (share) => {
    // Time runs along x, which only grows.
    let t = 0.5;
    for (let i = 0, step = 0.25; i < HALVINGS; i++, step /= 2)
      t += bezier(curve, c3, t) < share ? step : -step;
    return bezier(c2, c4, t);
  };
}

/**
 * Controls how an animation speeds up and slows down: converts the elapsed fraction of its duration (0 to 1) to its
 * progress.
 */
export type Easing = (share: number) => number;

const OVERSHOOT = 1.70158;

export const linear: Easing = (t) => t;
export const quadIn: Easing = (t) => t * t;
export const quadOut: Easing = (t) => t * (2 - t);
export const quadInOut: Easing = (t) => (t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) ** 2);
export const cubicIn: Easing = (t) => t ** 3;
export const backIn: Easing = (t) => t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
export const backOut: Easing = (t) => 1 - backIn(1 - t);

import type { Matrix, Texture } from 'pixi.js';
import type { Curve } from './curve';

/**
 * All that moves in a skeleton, as one row of numbers: for each bone those of `BONE`, then for each slot its red,
 * green, blue and alpha from 0 to 1. As with nodes y is up, and angles are degrees counter-clockwise.
 */
export type Pose = Float32Array;

export const BONE = { x: 0, y: 1, angle: 2, scaleX: 3, scaleY: 4, size: 5 };
export const COLOR_SIZE = 4;

export interface SkeletonData {
  path: string;
  /** For each bone the index of its parent, which always comes before it; -1 for none. */
  parents: number[];
  /** In drawing order. */
  slots: { bone: number; attachment: string | null }[];
  /** The pose while nothing moves it. */
  setup: Pose;
  skins: Map<string, Skin>;
  animations: Map<string, Animation>;
}

/** For each slot what may be attached to it. */
export type Skin = Map<string, Region>[];

export interface Region {
  picture: Texture;
  /** The picture on its bone, as PixiJS has it: y down. */
  place: Matrix;
}

export interface Animation {
  name: string;
  duration: number;
  timelines: Timeline[];
  attachments: { slot: number; times: number[]; names: (string | null)[] }[];
}

/** Moves `width` numbers that lie side by side in the pose. */
export interface Timeline {
  at: number;
  width: number;
  isAngle: boolean;
  times: number[];
  curves: Curve[];
  /** `width` numbers for each key. */
  values: number[];
}

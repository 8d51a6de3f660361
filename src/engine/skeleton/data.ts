import type { Matrix, Texture } from 'pixi.js';
import type { Curve } from './curve';

/**
 * The state of a skeleton as a single list of numbers: the values of `BONE` for each bone, then red, green, blue and
 * alpha from 0 to 1 for each slot. As for nodes, y points up and angles are in degrees counter-clockwise.
 */
export type Pose = Float32Array;

export const BONE = { x: 0, y: 1, angle: 2, scaleX: 3, scaleY: 4, size: 5 };
export const COLOR_SIZE = 4;

export interface SkeletonData {
  path: string;
  /** The index of each bone's parent, or -1. A parent always comes before its children. */
  parents: number[];
  /** Places for pictures on the bones, in drawing order. */
  slots: { bone: number; attachment: string | null }[];
  /** The pose without any animation. */
  setup: Pose;
  skins: Map<string, Skin>;
  animations: Map<string, Animation>;
}

/** The pictures that each slot can show, by name. */
export type Skin = Map<string, Region>[];

export interface Region {
  picture: Texture;
  /** The picture's position relative to its bone. As usual in PixiJS, y points down. */
  matrix: Matrix;
}

export interface Animation {
  name: string;
  duration: number;
  timelines: Timeline[];
  attachments: { slot: number; times: number[]; names: (string | null)[] }[];
}

/** Changes `valueCount` adjacent numbers of a pose over time, starting at the index `start`. */
export interface Timeline {
  start: number;
  valueCount: number;
  isAngle: boolean;
  times: number[];
  curves: Curve[];
  /** `valueCount` numbers for each key. */
  values: number[];
}

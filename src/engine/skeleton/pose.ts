import { BONE, type Animation, type Pose, type SkeletonData, type Timeline } from './data';

/** Returns the index of the last key that is not later than `time`, or -1. */
export function findKeyIndex(times: readonly number[], time: number) {
  let key = times.length - 1;
  while (key >= 0 && times[key]! > time) key--;
  return key;
}

/** Converts an angle to the shorter way around, from -180 (exclusive) to 180 degrees. */
const normalizeAngle = (degrees: number) => degrees - 360 * Math.ceil(degrees / 360 - 0.5);

/** Sets all numbers that `animation` changes to their values at `time`. */
export function applyAnimation(pose: Pose, animation: Animation, time: number) {
  for (const timeline of animation.timelines) applyTimeline(pose, timeline, time);
}

function applyTimeline(
  pose: Pose,
  { start: at, width, isAngle, times, curves, values }: Timeline,
  time: number,
) {
  const key = findKeyIndex(times, time);
  if (key < 0) return;
  const start = times[key]!;
  const isLast = key + 1 === times.length;
  const share = isLast ? 0 : curves[key]!((time - start) / (times[key + 1]! - start));
  for (let part = 0; part < width; part++) {
    const from = values[key * width + part]!;
    const way = isLast ? 0 : values[(key + 1) * width + part]! - from;
    pose[at + part] = from + share * (isAngle ? normalizeAngle(way) : way);
  }
}

/** Moves `pose` towards `target` by a share from 0 to 1. */
export function blend(pose: Pose, target: Pose, share: number, bones: number) {
  for (let i = 0; i < pose.length; i++) {
    const way = target[i]! - pose[i]!;
    const isAngle = i < bones * BONE.size && i % BONE.size === BONE.angle;
    pose[i]! += share * (isAngle ? normalizeAngle(way) : way);
  }
}

const RADIANS = Math.PI / 180;

/** Number of values for the position of a bone. They are its matrix in the skeleton's space: a, b, c, d, x and y. */
export const MATRIX_SIZE = 6;

export function calculateBoneMatrices({ parents }: SkeletonData, pose: Pose, matrices: Float32Array) {
  for (let bone = 0; bone < parents.length; bone++) {
    const from = bone * BONE.size;
    const x = pose[from + BONE.x]!;
    const y = pose[from + BONE.y]!;
    const angle = pose[from + BONE.angle]! * RADIANS;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const scaleX = pose[from + BONE.scaleX]!;
    const scaleY = pose[from + BONE.scaleY]!;

    const parent = parents[bone]! * MATRIX_SIZE;
    const isRoot = parent < 0;
    const a = isRoot ? 1 : matrices[parent]!;
    const b = isRoot ? 0 : matrices[parent + 1]!;
    const c = isRoot ? 0 : matrices[parent + 2]!;
    const d = isRoot ? 1 : matrices[parent + 3]!;
    const to = bone * MATRIX_SIZE;
    matrices[to] = (a * cos + c * sin) * scaleX;
    matrices[to + 1] = (b * cos + d * sin) * scaleX;
    matrices[to + 2] = (c * cos - a * sin) * scaleY;
    matrices[to + 3] = (d * cos - b * sin) * scaleY;
    matrices[to + 4] = a * x + c * y + (isRoot ? 0 : matrices[parent + 4]!);
    matrices[to + 5] = b * x + d * y + (isRoot ? 0 : matrices[parent + 5]!);
  }
}

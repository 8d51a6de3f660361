import { BONE, type Animation, type Pose, type SkeletonData, type Timeline } from './data';

/** Returns the index of the last key that is not later than `time`, or -1. */
export function findKeyIndex(times: readonly number[], time: number) {
  let keyIndex = times.length - 1;
  while (keyIndex >= 0 && times[keyIndex]! > time) keyIndex--;
  return keyIndex;
}

/** Converts a rotation to the shorter way around, from -180 (exclusive) to 180 degrees. */
const normalizeAngle = (degrees: number) => degrees - 360 * Math.ceil(degrees / 360 - 0.5);

/** Sets all numbers that `animation` changes to their values at the given time. */
export function applyAnimation(pose: Pose, animation: Animation, time: number) {
  for (const timeline of animation.timelines) applyTimeline(pose, timeline, time);
}

function applyTimeline(
  pose: Pose,
  { start, valueCount, isAngle, times, curves, values }: Timeline,
  time: number,
) {
  const keyIndex = findKeyIndex(times, time);
  if (keyIndex < 0) return;
  const keyTime = times[keyIndex]!;
  const isLast = keyIndex + 1 === times.length;
  const progress = isLast ? 0 : curves[keyIndex]!((time - keyTime) / (times[keyIndex + 1]! - keyTime));
  for (let part = 0; part < valueCount; part++) {
    const startValue = values[keyIndex * valueCount + part]!;
    const change = isLast ? 0 : values[(keyIndex + 1) * valueCount + part]! - startValue;
    pose[start + part] = startValue + progress * (isAngle ? normalizeAngle(change) : change);
  }
}

/** Moves `pose` towards `targetPose` by a fraction from 0 to 1. */
export function blendPoses(pose: Pose, targetPose: Pose, share: number, boneCount: number) {
  for (let i = 0; i < pose.length; i++) {
    const change = targetPose[i]! - pose[i]!;
    const isAngle = i < boneCount * BONE.size && i % BONE.size === BONE.angle;
    pose[i]! += share * (isAngle ? normalizeAngle(change) : change);
  }
}

const RADIANS = Math.PI / 180;

/** Number of values in a bone's matrix: a, b, c, d, x and y. The matrix converts to the skeleton's space. */
export const MATRIX_SIZE = 6;

/** The matrix of the skeleton itself, for bones without a parent. */
const IDENTITY_MATRIX = new Float32Array([1, 0, 0, 1, 0, 0]);

export function calculateBoneMatrices({ parents }: SkeletonData, pose: Pose, matrices: Float32Array) {
  for (let bone = 0; bone < parents.length; bone++) {
    const start = bone * BONE.size;
    const x = pose[start + BONE.x]!;
    const y = pose[start + BONE.y]!;
    const angle = pose[start + BONE.angle]! * RADIANS;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const scaleX = pose[start + BONE.scaleX]!;
    const scaleY = pose[start + BONE.scaleY]!;

    const parent = parents[bone]!;
    const isRoot = parent < 0;
    const parentMatrices = isRoot ? IDENTITY_MATRIX : matrices;
    const parentStart = isRoot ? 0 : parent * MATRIX_SIZE;
    const a = parentMatrices[parentStart]!;
    const b = parentMatrices[parentStart + 1]!;
    const c = parentMatrices[parentStart + 2]!;
    const d = parentMatrices[parentStart + 3]!;
    const parentX = parentMatrices[parentStart + 4]!;
    const parentY = parentMatrices[parentStart + 5]!;
    const to = bone * MATRIX_SIZE;
    matrices[to] = (a * cos + c * sin) * scaleX;
    matrices[to + 1] = (b * cos + d * sin) * scaleX;
    matrices[to + 2] = (c * cos - a * sin) * scaleY;
    matrices[to + 3] = (d * cos - b * sin) * scaleY;
    matrices[to + 4] = a * x + c * y + parentX;
    matrices[to + 5] = b * x + d * y + parentY;
  }
}

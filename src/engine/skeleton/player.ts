import { BONE, type Animation, type SkeletonData, type Timeline } from './data';

interface Playing {
  animation: Animation;
  isLoop: boolean;
  time: number;
}

interface Queued {
  animation: Animation;
  isLoop: boolean;
  /** Seconds after the beginning of the one before; 0 waits for its end. */
  delay: number;
}

/** Runs one animation after the other over a skeleton's pose, with a soft passage between them where asked for. */
export class Player {
  readonly pose: Float32Array;
  /** The attachment that each slot shows. */
  readonly attachments: (string | null)[];
  onComplete: ((name: string) => void) | null = null;

  #now: Playing | null = null;
  #before: Playing | null = null;
  #mixed = 0;
  #mixTime = 0;
  #queue: Queued[] = [];
  readonly #mixes = new Map<string, number>();

  constructor(readonly data: SkeletonData) {
    this.pose = data.pose.slice();
    this.attachments = data.slots.map((slot) => slot.attachment);
  }

  get animation() {
    return this.#now?.animation.name ?? '';
  }

  play(name: string, isLoop = false) {
    this.#queue = [];
    this.#begin({ animation: this.#find(name), isLoop, time: 0 });
    this.apply();
  }

  queue(name: string, isLoop = false, delay = 0) {
    if (this.#now) this.#queue.push({ animation: this.#find(name), isLoop, delay });
    else this.play(name, isLoop);
  }

  setMix(from: string, to: string, seconds: number) {
    this.#mixes.set(`${from}>${to}`, seconds);
  }

  /** Back to the setup pose, with nothing playing. */
  clear() {
    this.#now = this.#before = null;
    this.#queue = [];
    this.apply();
  }

  #find(name: string) {
    const animation = this.data.animations.get(name);
    if (!animation) throw new Error(`no animation is called "${name}"`);
    return animation;
  }

  #begin(next: Playing) {
    const from = this.#now;
    this.#mixTime = (from && this.#mixes.get(`${from.animation.name}>${next.animation.name}`)) ?? 0;
    this.#before = this.#mixTime > 0 ? from : null;
    this.#mixed = 0;
    this.#now = next;
  }

  advance(dt: number) {
    const now = this.#now;
    if (!now) return;
    const { animation } = now;
    const roundsBefore = Math.floor(now.time / animation.duration);
    now.time += dt;
    this.#mixed += dt;
    if (this.#before) this.#before.time += dt;

    const [next] = this.#queue;
    const isDue = next && now.time >= (next.delay || animation.duration);
    const hasEnded = now.isLoop
      ? Math.floor(now.time / animation.duration) > roundsBefore
      : roundsBefore < 1 && now.time >= animation.duration;
    if (isDue) {
      this.#queue.shift();
      this.#begin({
        animation: next.animation,
        isLoop: next.isLoop,
        time: now.time - (next.delay || animation.duration),
      });
    }
    this.apply();
    // Last, since the listener may play something else.
    if (hasEnded) this.onComplete?.(animation.name);
  }

  apply() {
    this.pose.set(this.data.pose);
    this.data.slots.forEach((slot, index) => (this.attachments[index] = slot.attachment));
    const share = this.#before ? Math.min(this.#mixed / this.#mixTime, 1) : 1;
    // What only the one before moves goes back to its setup meanwhile.
    if (this.#before && share < 1) this.#pass(this.#before, 1 - share);
    if (this.#now) this.#pass(this.#now, share);
  }

  /** Moves the pose by `share` of the way to where the animation has it. */
  #pass({ animation, isLoop, time }: Playing, share: number) {
    const at = isLoop && animation.duration ? time % animation.duration : Math.min(time, animation.duration);
    for (const timeline of animation.timelines) moveTo(this.pose, timeline, at, share);
    for (const { slot, times, names } of animation.attachments) {
      const key = lastBefore(times, at);
      if (key >= 0) this.attachments[slot] = names[key]!;
    }
  }
}

/** The last key that has come, or -1. */
function lastBefore(times: readonly number[], at: number) {
  let key = times.length - 1;
  while (key >= 0 && times[key]! > at) key--;
  return key;
}

function moveTo(
  pose: Float32Array,
  { at, width, isAngle, times, curves, values }: Timeline,
  time: number,
  share: number,
) {
  const key = lastBefore(times, time);
  if (key < 0) return;
  const hasNext = key + 1 < times.length;
  const way = hasNext ? curves[key]!((time - times[key]!) / (times[key + 1]! - times[key]!)) : 0;
  for (let part = 0; part < width; part++) {
    const from = values[key * width + part]!;
    const to = hasNext ? values[(key + 1) * width + part]! : from;
    const wanted = from + way * (isAngle ? turn(to - from) : to - from);
    const here = pose[at + part]!;
    pose[at + part] = here + share * (isAngle && share < 1 ? turn(wanted - here) : wanted - here);
  }
}

/** The shorter way round. */
const turn = (degrees: number) => degrees - 360 * Math.round(degrees / 360);

const RADIANS = Math.PI / 180;

/** Writes for each bone its matrix in the skeleton's space: a, b, c, d, x, y. */
export function placeBones({ parents }: SkeletonData, pose: Float32Array, matrices: Float32Array) {
  parents.forEach((parent, bone) => {
    const from = bone * BONE.size;
    const angle = pose[from + BONE.angle]! * RADIANS;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const scaleX = pose[from + BONE.scaleX]!;
    const scaleY = pose[from + BONE.scaleY]!;
    const own = [
      cos * scaleX,
      sin * scaleX,
      -sin * scaleY,
      cos * scaleY,
      pose[from]!,
      pose[from + BONE.y]!,
    ] as const;
    if (parent < 0) matrices.set(own, bone * 6);
    else multiply(matrices, parent * 6, own, bone * 6);
  });
}

type Matrix = readonly [a: number, b: number, c: number, d: number, x: number, y: number];

function multiply(matrices: Float32Array, parent: number, [a, b, c, d, x, y]: Matrix, to: number) {
  const [pa, pb, pc, pd] = [
    matrices[parent]!,
    matrices[parent + 1]!,
    matrices[parent + 2]!,
    matrices[parent + 3]!,
  ];
  matrices[to] = pa * a + pc * b;
  matrices[to + 1] = pb * a + pd * b;
  matrices[to + 2] = pa * c + pc * d;
  matrices[to + 3] = pb * c + pd * d;
  matrices[to + 4] = pa * x + pc * y + matrices[parent + 4]!;
  matrices[to + 5] = pb * x + pd * y + matrices[parent + 5]!;
}

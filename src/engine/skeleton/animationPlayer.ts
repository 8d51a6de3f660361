import { TIME_TOLERANCE } from '../loop';
import { report } from '../report';
import type { Animation, Pose, Region, SkeletonData, Skin } from './data';
import { applyAnimation, blendPoses, findKeyIndex } from './pose';

/** One run (playback) of an animation, from its request to the end of the transition to the next one. */
interface AnimationRun {
  animation: Animation;
  isLoop: boolean;
  /** Start time in seconds, measured from the start of the previous run. */
  start: number;
  time: number;
  /** Duration of the transition in seconds. The previous animation continues in the meantime. */
  transitionTime: number;
  previous: AnimationRun | null;
}

/** Placeholder for when no animation is playing. */
const NO_ANIMATION: Animation = { name: '', duration: 0, timelines: [], attachments: [] };

const createAnimationRun = (animation: Animation, isLoop = false, start = 0): AnimationRun => ({
  animation,
  isLoop,
  start,
  time: 0,
  transitionTime: 0,
  previous: null,
});

/** Returns how many times an animation has reached its end. */
function countRounds({ animation, isLoop, time }: AnimationRun) {
  const rounds = Math.floor((time + TIME_TOLERANCE) / animation.duration);
  return isLoop ? rounds : Math.min(rounds, 1);
}

const getAnimationTime = ({ animation: { duration }, isLoop, time }: AnimationRun) =>
  isLoop ? time % duration : Math.min(time, duration);

const isMoving = ({ animation, isLoop, time, previous }: AnimationRun) =>
  isLoop || time < animation.duration || previous !== null;

/** Advances a run and all previous runs that are still part of a transition. */
function advanceRun(run: AnimationRun, seconds: number) {
  run.time += seconds;
  if (run.previous) advanceRun(run.previous, seconds);
}

/** Plays a skeleton's animations one after the other, and calculates the pose. */
export class AnimationPlayer {
  readonly pose: Pose;
  /** The picture in each slot, or undefined if the slot is empty. */
  readonly regions: (Region | undefined)[];

  #currentRun = createAnimationRun(NO_ANIMATION);
  #queue: AnimationRun[] = [];
  readonly #transitionTimes = new Map<string, number>();
  readonly #basicSkin: Skin | undefined;
  #skin: Skin | undefined;
  /** Whether all slots show their default pictures. If so, they need no update until an animation changes them. */
  #hasDefaultPictures = false;
  /** A second pose for transitions, which is blended with the first. */
  readonly #transitionPose: Pose;

  constructor(
    readonly data: SkeletonData,
    private readonly onComplete: (animation: string) => void,
  ) {
    this.pose = data.setup.slice();
    this.#transitionPose = data.setup.slice();
    this.regions = data.slots.map(() => undefined);
    this.#basicSkin = data.skins.get('default');
    this.#updatePoseAndPictures();
  }

  get animationName() {
    return this.#currentRun.animation.name;
  }

  play(name: string, isLoop: boolean) {
    this.#queue = [];
    this.#startRun(createAnimationRun(this.#getAnimation(name), isLoop));
    this.#updatePoseAndPictures();
  }

  /**
   * Adds an animation to the queue. `delay` is measured from the start of the previous animation, or from now if
   * nothing is playing. With 0, the animation starts when the previous one ends.
   */
  queue(name: string, isLoop: boolean, delay: number) {
    const lastRun = this.#queue.at(-1) ?? this.#currentRun;
    if (lastRun.animation === NO_ANIMATION) lastRun.time = 0;
    const rounds = lastRun.isLoop ? countRounds(lastRun) + 1 : 1;
    const endTime = rounds * lastRun.animation.duration;
    this.#queue.push(createAnimationRun(this.#getAnimation(name), isLoop, delay || endTime));
    this.advance(0);
  }

  setTransitionTime(fromAnimation: string, toAnimation: string, seconds: number) {
    this.#transitionTimes.set(`${fromAnimation}>${toAnimation}`, seconds);
  }

  setSkin(skinName: string) {
    this.#skin = this.data.skins.get(skinName);
    if (!this.#skin) report.logProblem(`Skeleton ${this.data.path} has no skin "${skinName}"`);
    this.#hasDefaultPictures = false;
    this.#updatePoseAndPictures();
  }

  /** Stops all animations and returns to the default pose. */
  clear() {
    this.#queue = [];
    this.#currentRun = createAnimationRun(NO_ANIMATION);
    this.#updatePoseAndPictures();
  }

  /** Advances the animation by `dt` seconds. Returns whether the skeleton may look different afterwards. */
  advance(dt: number): boolean {
    const completedAnimations: string[] = [];
    let hasMoved = false;
    let remainingSeconds = dt;
    for (;;) {
      const currentRun = this.#currentRun;
      const nextRun = this.#queue[0];
      const secondsToNext = nextRun ? Math.max(0, nextRun.start - currentRun.time) : Infinity;
      const step = Math.min(remainingSeconds, secondsToNext);
      hasMoved ||= isMoving(currentRun);
      const roundsBefore = countRounds(currentRun);
      advanceRun(currentRun, step);
      if (countRounds(currentRun) > roundsBefore) completedAnimations.push(currentRun.animation.name);

      const isNextDue = nextRun && currentRun.time + TIME_TOLERANCE >= nextRun.start;
      if (!isNextDue) break;
      this.#queue.shift();
      this.#startRun(nextRun);
      remainingSeconds -= step;
    }
    if (hasMoved) this.#updatePoseAndPictures();
    // Call the listeners last because they may start another animation.
    for (const name of completedAnimations) this.onComplete(name);
    return hasMoved;
  }

  #startRun(run: AnimationRun) {
    run.transitionTime = this.#transitionTimes.get(`${this.animationName}>${run.animation.name}`) ?? 0;
    run.previous = this.#currentRun;
    this.#currentRun = run;
  }

  /** Returns an animation by name. A missing animation is reported once and replaced with one that moves nothing. */
  #getAnimation(name: string) {
    const { animations, path } = this.data;
    let animation = animations.get(name);
    if (!animation) {
      report.logProblem(`Skeleton ${path} has no animation "${name}"`);
      animation = { name, duration: 1, timelines: [], attachments: [] };
      animations.set(name, animation);
    }
    return animation;
  }

  #updatePoseAndPictures() {
    const { animation } = this.#currentRun;
    this.#updatePose(this.#currentRun);
    if (!animation.attachments.length && this.#hasDefaultPictures) return;
    this.#hasDefaultPictures = !animation.attachments.length;
    const { slots } = this.data;
    for (let slot = 0; slot < slots.length; slot++) this.#setAttachment(slot, slots[slot]!.attachment);
    const time = getAnimationTime(this.#currentRun);
    for (const { slot, times, names } of animation.attachments) {
      const keyIndex = findKeyIndex(times, time);
      if (keyIndex >= 0) this.#setAttachment(slot, names[keyIndex]!);
    }
  }

  #setAttachment(slot: number, name: string | null) {
    if (name === null) this.regions[slot] = undefined;
    else this.regions[slot] = this.#skin?.[slot]!.get(name) ?? this.#basicSkin?.[slot]!.get(name);
  }

  /** Sets the pose to the current time of `run`, including the transition from the previous animation. */
  #updatePose(run: AnimationRun) {
    if (run.time >= run.transitionTime) run.previous = null;
    if (!run.previous) {
      this.#setPose(this.pose, run);
      return;
    }
    this.#updatePose(run.previous);
    this.#setPose(this.#transitionPose, run);
    blendPoses(this.pose, this.#transitionPose, run.time / run.transitionTime, this.data.parents.length);
  }

  /** Sets `pose` to the current time of `run`, without any transition. */
  #setPose(pose: Pose, run: AnimationRun) {
    pose.set(this.data.setup);
    applyAnimation(pose, run.animation, getAnimationTime(run));
  }
}

import { Component } from '#engine/component';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { GiftSign } from '../GiftSign';
import { getVisibleLevel, type Filling } from './bottles';

/**
 * Animation names for each of the three bottles. A number is appended to the names for layers, and for levels above the
 * first. `witch` is the animation of the witch opening the bottle.
 */
const ANIMATIONS = [
  {
    level: 'guanzi1_dai',
    layer: 'guanzi1 chai',
    closed: 'guanzi1  pingzi',
    falling: 'guanzi1  rengt',
    ready: 'guanzi1 linqu',
    opened: 'guanzi1linquhou',
    witch: 'zhongj_da2',
  },
  {
    level: 'guanzi2_dai',
    layer: 'guanzi2  chai',
    closed: 'guanzi2kai',
    falling: 'guanzi2 rengt',
    ready: 'guanzi2 linqu',
    opened: 'guanzi2linquhou',
    witch: 'zhongj_da',
  },
  {
    level: 'guanzi3_dai',
    layer: 'guanzi3  chai',
    closed: 'guanzi3kai2',
    falling: 'guanzi3 rengt',
    ready: 'guanzi3 linqu',
    opened: 'guanzi3linquhou',
    witch: 'zhongj_da3',
  },
] as const;

/**
 * Durations in seconds: the maximum for filling a bottle, one layer of candies, and a layer after which the cork is put
 * back.
 */
const MAX_FILL_SECONDS = 2.4;
const LAYER_SECONDS = 1.55;
const LAST_LAYER_SECONDS = 2;

/** One of the three bottles that a witch fills with candies in the Halloween event. */
export class Bottle extends Component {
  static override readonly className: string = 'Bottle';

  /** Index of the bottle, counted from 0 at the left. */
  index = 0;
  glass!: Skeleton;
  /** Animation of candies falling into the bottle. */
  fallingCandies!: Skeleton;
  sign!: GiftSign;

  get animations() {
    return ANIMATIONS[this.index]!;
  }

  /**
   * Shows the candies in the bottle without animating new ones. `isNext` is true for the bottle that the player opens
   * next.
   */
  showFilling(filling: Filling, isNext: boolean) {
    const { glass, animations } = this;
    const level = getVisibleLevel(this.index, filling);
    this.fallingCandies.node.active = false;
    glass.timeScale = level || !filling.capacity ? 1 : 0;
    if (!filling.capacity) glass.play(animations.opened, true);
    else if (!level) glass.play(animations.closed);
    else if (isNext && filling.candyCount >= filling.capacity) glass.play(animations.ready, true);
    else glass.play(animations.level + (level > 1 ? level : ''), true);
  }

  /** Opens the empty bottle before the first candies are poured in. */
  open() {
    this.glass.timeScale = 1;
    this.glass.play(this.animations.closed);
  }

  /** Animates candies filling the bottle in layers. If there are too few for a new layer, they just drop in. */
  addCandyLayers(oldFilling: Filling, newFilling: Filling) {
    const { glass, animations, fallingCandies } = this;
    const firstLayer = Math.max(1, getVisibleLevel(this.index, oldFilling));
    const endLayer = Math.max(1, getVisibleLevel(this.index, newFilling));
    const layerCount = endLayer - firstLayer;
    if (!layerCount) {
      fallingCandies.node.active = true;
      fallingCandies.play(animations.falling);
      return;
    }
    const fillSeconds = (layerCount - 1) * LAYER_SECONDS + LAST_LAYER_SECONDS;
    glass.timeScale = Math.max(1, fillSeconds / MAX_FILL_SECONDS);
    let animation = animations.layer + firstLayer;
    glass.play(animation);
    for (let layer = firstLayer + 1; layer < endLayer; layer++) {
      const nextAnimation = animations.layer + layer;
      glass.setTransitionTime(animation, nextAnimation, 0.2);
      glass.queue(nextAnimation, false, LAYER_SECONDS);
      animation = nextAnimation;
    }
  }

  playOpening() {
    this.glass.timeScale = 1;
    this.glass.play('pop');
    this.glass.queue(this.animations.opened, true);
  }
}

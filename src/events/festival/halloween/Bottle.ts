import { Component } from '#engine/component';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { GiftSign } from '../GiftSign';
import { levelOf, type Filling } from './bottles';

/**
 * Animation names for each of the three bottles. A number is added to the names for layers, and for levels above the
 * first. `witch` is the animation of the witch who opens the bottle.
 */
const MOTIONS = [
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
 * Durations in seconds: the longest time for filling a bottle, one layer of candies, and a layer after which the cork
 * is put back.
 */
const FILLING = 2.4;
const LAYER = 1.55;
const LAYER_WITH_CORK = 2;

/** One of the three bottles that a witch fills with candies in the Halloween event. */
export class Bottle extends Component {
  static override readonly className: string = 'Bottle';

  /** Index of the bottle from the left. */
  index = 0;
  glass!: Skeleton;
  /** Animation of candies that fall into the bottle. */
  falling!: Skeleton;
  sign!: GiftSign;

  get motions() {
    return MOTIONS[this.index]!;
  }

  /**
   * Shows the candies in the bottle without an animation of new ones. `isNext`: this is the next bottle that can be
   * opened.
   */
  stand(filling: Filling, isNext: boolean) {
    const { glass, motions } = this;
    const level = levelOf(this.index, filling);
    this.falling.node.active = false;
    glass.timeScale = level || !filling.need ? 1 : 0;
    if (!filling.need) glass.play(motions.opened, true);
    else if (!level) glass.play(motions.closed);
    else if (isNext && filling.now >= filling.need) glass.play(motions.ready, true);
    else glass.play(motions.level + (level > 1 ? level : ''), true);
  }

  /** Opens the empty bottle before the first candies are poured in. */
  open() {
    this.glass.timeScale = 1;
    this.glass.play(this.motions.closed);
  }

  /** Adds layers of candies. If the candies are too few for a new layer, they are only shown falling in. */
  fill(from: Filling, to: Filling) {
    const { glass, motions, falling } = this;
    const [before, after] = [from, to].map((filling) => Math.max(1, levelOf(this.index, filling)));
    const layers = after! - before!;
    if (!layers) {
      falling.node.active = true;
      falling.play(motions.falling);
      return;
    }
    glass.timeScale = Math.max(1, ((layers - 1) * LAYER + LAYER_WITH_CORK) / FILLING);
    glass.play(motions.layer + before!);
    for (let layer = before! + 1; layer < after!; layer++) {
      glass.setMix(motions.layer + (layer - 1), motions.layer + layer, 0.2);
      glass.queue(motions.layer + layer, false, LAYER);
    }
  }

  pop() {
    this.glass.timeScale = 1;
    this.glass.play('pop');
    this.glass.queue(this.motions.opened, true);
  }
}

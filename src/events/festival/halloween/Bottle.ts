import { Component } from '#engine/component';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { GiftSign } from '../GiftSign';
import { levelOf, type Filling } from './bottles';

/** What each bottle's skeleton calls its motions; those of levels and layers end with a number. */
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

/** Seconds in which a bottle is filled, and what one layer takes before the cork comes back. */
const FILLING = 2.4;
const LAYER = 1.55;
const LAYER_WITH_CORK = 2;

/** One of the witch's bottles. */
export class Bottle extends Component {
  static override readonly className: string = 'Bottle';

  /** From the left. */
  index = 0;
  glass!: Skeleton;
  /** Candies that fall into its mouth. */
  falling!: Skeleton;
  sign!: GiftSign;

  get motions() {
    return MOTIONS[this.index]!;
  }

  /** `isNext`: it is the one that may be opened when it is full. */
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

  /** The first candies need an open bottle. */
  open() {
    this.glass.timeScale = 1;
    this.glass.play(this.motions.closed);
  }

  /** Layer upon layer; candies that make none are only seen to fall in. */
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

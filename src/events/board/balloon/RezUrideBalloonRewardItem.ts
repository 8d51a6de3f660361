import { hide, moveTo, runAction, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { hasChest } from '#rules/events/balloon';
import { getChestSkeletonName, getRewardPosition } from './balloonRoute';

const DROP_SECONDS = 0.125;
/** Skipping ahead by this many seconds always shows the last frame of the coin's animation. */
const ANIMATION_END = 10;

/** A reward on the balloon's route: a coin, or a chest on a cloud. */
export class RezUrideBalloonRewardItem extends Component {
  static override readonly className: string = 'RezUrideBalloonRewardItem';

  spine!: Skeleton;
  cloud!: Node;
  chest!: Skeleton;
  #step = 0;

  get step() {
    return this.#step;
  }
  /** Moves the reward to a step of the route and shows it as not yet collected. */
  set step(step) {
    this.#step = step;
    const { node } = this;
    const { x, y } = getRewardPosition(step);
    stopActions(node);
    node.active = true;
    node.setPosition(x, y);
    this.cloud.active = hasChest(step);
    this.spine.node.active = !hasChest(step);
    if (hasChest(step)) {
      this.chest.path = getChestSkeletonName(step);
      this.chest.play('ready', true);
    } else {
      this.spinCoin();
      this.spine.advance(ANIMATION_END);
    }
  }

  /** Spins the coin as the balloon approaches. The larger coin halfway between two chests has its own animation. */
  spinCoin() {
    this.spine.play(this.#step % 5 ? 'animation' : 'animation2');
  }

  /** Drops the coin into the balloon's basket. */
  dropCoin() {
    runAction(this.node, moveTo(DROP_SECONDS, this.node.x - 50, -140), hide());
  }

  openChest() {
    this.chest.play('opening');
    this.chest.queue('empty');
  }
}

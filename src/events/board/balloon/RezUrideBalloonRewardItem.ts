import { hide, moveTo, runAction, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { isChest } from '#rules/events/balloon';
import { chestLook, prizePlace } from './flight';

const DROP = 0.125;
/** At its end a coin stands still as it should. */
const WHOLE = 10;

/** What hangs in the sky at a step: a coin, or a chest on its cloud. */
export class RezUrideBalloonRewardItem extends Component {
  static override readonly className: string = 'RezUrideBalloonRewardItem';

  spine!: Skeleton;
  cloud!: Node;
  chest!: Skeleton;
  #step = 0;

  get step() {
    return this.#step;
  }
  /** Hangs there anew. */
  set step(step) {
    this.#step = step;
    const { node } = this;
    const { x, y } = prizePlace(step);
    stopActions(node);
    node.active = true;
    node.setPosition(x, y);
    this.cloud.active = isChest(step);
    this.spine.node.active = !isChest(step);
    if (isChest(step)) {
      this.chest.path = chestLook(step);
      this.chest.play('ready', true);
    } else {
      this.ring();
      this.spine.advance(WHOLE);
    }
  }

  /** The balloon is coming. Every fifth coin is larger. */
  ring() {
    this.spine.play(this.#step % 5 ? 'animation' : 'animation2');
  }

  /** Drops into the basket. */
  collect() {
    runAction(this.node, moveTo(DROP, this.node.x - 50, -140), hide());
  }

  open() {
    this.chest.play('opening');
    this.chest.queue('empty');
  }
}
